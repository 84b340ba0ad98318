/*
 * Connects the friends screen to the friend service in both directions. A tab selects a friendship
 * status, RefreshView filters and sorts the matching entries into _listed and creates one
 * Registration for each, and ShowList hands the result to the view. After that, a change to one
 * entry redraws its row or the present list, while an entry added to or removed from the service
 * rebuilds everything. Clicks go the other way, to the service, with a popup in between for
 * removals and visits. A view has to be bound before InitializeView or OnTabChanged runs, because
 * both use it unchecked.
 */
#include "social/friends/screen/FriendScreenController.h"

#include "engine/device/DeviceInfo.h"
#include "engine/tasks/FailureOf.h"
#include "engine/values/Text.h"
#include "social/friends/screen/FriendActionPopup.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

using namespace Engine;
using FriendsSystem::FriendshipStatus;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;

// Updates the screen when a listed friend changes, for as long as this object exists.
class FriendScreenController::Registration final : public Counted {
public:
    Registration(FriendScreenController& controller, EntryRef entry)
        : _controller(controller)
        , _entry(std::move(entry)) {
        // The constructor's parameter was moved from in the initializer list, so the handlers
        // capture this and read _entry instead.
        const auto refresh = [this](const auto&) { _controller.UpdateSpecificFriend(_entry); };
        _entry->HashtagChanged().Subscribe(this, refresh);
        _entry->ThumbChanged().Subscribe(this, refresh);
        _entry->IsOnlineChanged().Subscribe(this, refresh);
        _entry->Profile()->NicknameChanged().Subscribe(this, refresh);
        // Redraws the whole list but does not filter it again: the entry keeps its place in
        // _listed until the next RefreshView, even if its new status belongs to another tab.
        _entry->StatusChanged().Subscribe(this, [this](const auto&) { _controller.ShowList(); });
        // Only friends who are elsewhere can be visited.
        const auto refreshPlayer = [this](const Ref<Player::APlayerController>& player) {
            // The player service reports every player who comes or goes, so the id decides whether
            // this row is concerned.
            if (player->Id() == _entry->Profile()->UserId())
                _controller.UpdateSpecificFriend(_entry);
        };
        const auto players = ServiceLocator::Get<Player::PlayerService>();
        players->PlayerAdded().Subscribe(this, refreshPlayer);
        players->PlayerRemoved().Subscribe(this, refreshPlayer);
    }

private:
    // A plain reference is safe: the controller owns this object.
    FriendScreenController& _controller;
    const EntryRef _entry;
};

FriendScreenController::FriendScreenController(
    FriendScreen& view, PopupRef removeFriendPopup, PopupRef visitFriendPopup, TabType initialTab)
    : _screenManager(ServiceLocator::Get<ScreenManager>())
    , _friendService(ServiceLocator::Get<FriendService>())
    , _removeFriendPopup(std::move(removeFriendPopup))
    , _visitFriendPopup(std::move(visitFriendPopup)) {
    _friendService->EntryAdded().Subscribe(this, &FriendScreenController::OnFriendshipsChanged);
    _friendService->EntryRemoved().Subscribe(this, &FriendScreenController::OnFriendshipsChanged);
    // Binding comes first, so that an event raised while the view is being initialized already
    // finds its handlers.
    BindView(view);
    InitializeView(initialTab);
}

void FriendScreenController::BindView(FriendScreen& view) {
    // Lets go of the earlier view first. Otherwise the old view would keep calling this
    // controller, and binding the same view twice would subscribe each handler twice.
    UnBindView();
    _view = view;
    view.OnBackButtonClick().Subscribe(this, &FriendScreenController::OnBackButtonClicked);
    view.OnTabChanged().Subscribe(this, &FriendScreenController::OnTabChanged);
    view.OnRemoveFriendEntryButtonClick().Subscribe(
        this, &FriendScreenController::OnRemoveFriendEntryButtonClicked);
    view.OnFriendRequestAnswerClick().Subscribe(this, &FriendScreenController::OnFriendRequestAnswerClicked);
    view.OnVisitFriendEntryButtonClick().Subscribe(this, &FriendScreenController::OnVisitFriendButtonClicked);
    view.OnRequestFriendSubmitted().Subscribe(this, &FriendScreenController::OnRequestFriendSubmitted);
}

void FriendScreenController::UnBindView() {
    if (!_view)
        return;
    // Clears _view before unsubscribing, so a second call returns at the check above. Each
    // subscription in BindView needs its counterpart below.
    FriendScreen& view = *std::exchange(_view, nullptr);
    view.OnBackButtonClick().Unsubscribe(this, &FriendScreenController::OnBackButtonClicked);
    view.OnTabChanged().Unsubscribe(this, &FriendScreenController::OnTabChanged);
    view.OnRemoveFriendEntryButtonClick().Unsubscribe(
        this, &FriendScreenController::OnRemoveFriendEntryButtonClicked);
    view.OnFriendRequestAnswerClick().Unsubscribe(
        this, &FriendScreenController::OnFriendRequestAnswerClicked);
    view.OnVisitFriendEntryButtonClick().Unsubscribe(
        this, &FriendScreenController::OnVisitFriendButtonClicked);
    view.OnRequestFriendSubmitted().Unsubscribe(this, &FriendScreenController::OnRequestFriendSubmitted);
}

void FriendScreenController::InitializeView(TabType tab) {
    _view->Initialize(tab);
    Load().Forget();
}

Task<> FriendScreenController::Load() {
    const Task<> answer = _friendService->Refresh();
    // The task is awaited twice. This first wait only looks at the failure, so that a failed
    // refresh still marks the list as loaded and shows it; the second wait passes the failure on
    // to the caller.
    co_await FailureOf(answer);
    _isLoaded = true;
    ShowList();
    co_await answer;
}

void FriendScreenController::Dispose() {
    UnBindView();
    _friendService->EntryAdded().Unsubscribe(this, &FriendScreenController::OnFriendshipsChanged);
    _friendService->EntryRemoved().Unsubscribe(this, &FriendScreenController::OnFriendshipsChanged);
    // The registrations refer to this controller and would go on reacting to their entries, so
    // they are dropped with the other subscriptions.
    _registrations.clear();
}

// --- The list ---

void FriendScreenController::OnTabChanged(TabType tab) {
    // The status is stored rather than passed on, because OnFriendshipsChanged later calls
    // RefreshView without knowing the tab. The tab for adding friends lists the requests that the
    // player has sent.
    switch (tab) {
    case TabType::FriendsList:
        _currentDisplayedStatus = FriendshipStatus::ESTABLISHED;
        break;
    case TabType::Requests:
        _currentDisplayedStatus = FriendshipStatus::RECEIVED_REQUEST;
        break;
    case TabType::AddFriends:
        _currentDisplayedStatus = FriendshipStatus::SENT_REQUEST;
        break;
    default:
        throw ArgumentOutOfRangeError("tab");
    }
    _view->UpdateTabRelatedTexts(tab);
    RefreshView();
}

void FriendScreenController::RefreshView() {
    if (!_view)
        return;
    // Entries that drop out of the list must no longer trigger redraws, so the old registrations
    // go before the new list is built.
    _registrations.clear();
    _listed = _friendService->ByStatus(_currentDisplayedStatus);
    const std::string& language = Part<DeviceInfo>().SystemLanguage();
    // Friends who are online come first, then the nickname decides, then the hashtag. With Zoe and
    // Ben online and Adam offline, the order is Ben, Zoe, Adam. Entries equal in all three keep
    // the service's order. A friend who comes online later is only redrawn in place and moves up
    // at the next RefreshView.
    std::ranges::stable_sort(_listed, [&](const EntryRef& a, const EntryRef& b) {
        if (a->IsOnline() != b->IsOnline())
            return a->IsOnline();
        const auto byName = Collate(a->Profile()->Nickname(), b->Profile()->Nickname(), language);
        return byName != 0 ? byName < 0 : Collate(a->Hashtag(), b->Hashtag(), language) < 0;
    });
    for (const EntryRef& entry : _listed)
        _registrations.push_back(Make<Registration>(*this, entry));
    ShowList();
}

void FriendScreenController::ShowList() {
    // The flag goes along with the list so that an empty list can be told apart from one that is
    // still loading.
    if (_view)
        _view->UpdateFriendsList(_listed, _isLoaded);
}

void FriendScreenController::UpdateSpecificFriend(const EntryRef& entry) {
    // The registrations remain after UnBindView, so their events can arrive while there is no
    // view.
    if (_view)
        _view->UpdateSpecificFriend(entry);
}

// --- Input ---

void FriendScreenController::Confirm(const PopupRef& popup, const EntryRef& entry, bool isOnSameServer,
    std::function<void(const EntryRef&)> action) {
    // Captures the screen manager and the action instead of this, so the answer does not depend on
    // the controller still existing when the player decides.
    const auto answer = [manager = _screenManager, action = std::move(action)](
                            const EntryRef& confirmed, bool isConfirmed) {
        if (isConfirmed)
            action(confirmed);
        manager->CloseForegroundPopup({}, WhenBusy::Enqueue);
    };
    _screenManager->SendTrigger(popup, FriendActionPopup::Args{entry, isOnSameServer, answer});
}

void FriendScreenController::OnRemoveFriendEntryButtonClicked(const EntryRef& entry) {
    // Ending a friendship uses the same Reject call as declining a request. Whether the friend is
    // on this server plays no part here, hence the fixed false.
    Confirm(_removeFriendPopup, entry, false,
        [service = _friendService](const EntryRef& friendship) { service->Reject(friendship).Forget(); });
}

void FriendScreenController::OnVisitFriendButtonClicked(const EntryRef& entry) {
    // Determined at the moment of the click; the open popup keeps this value even if the friend
    // joins or leaves meanwhile.
    const bool isHere =
        ServiceLocator::Get<Player::PlayerService>()->PlayerAlreadyExists(entry->Profile()->UserId());
    Confirm(_visitFriendPopup, entry, isHere, [service = _friendService](const EntryRef& friendship) {
        const ProfileSystem::IUserProfile& profile = *friendship->Profile();
        // Joins name and number for display, so "Mia" and "042" become "Mia#042".
        service->TryVisitFriend(profile.UserId(), profile.Nickname() + "#" + profile.NicknameHash()).Forget();
    });
}

// Answers to requests go straight to the service, without the popup that removals and visits pass
// through.
void FriendScreenController::OnFriendRequestAnswerClicked(const EntryRef& entry, bool isAccepted) {
    (isAccepted ? _friendService->Accept(entry) : _friendService->Reject(entry)).Forget();
}

void FriendScreenController::OnRequestFriendSubmitted(const std::string& name, const std::string& hash) {
    RequestFriend(name, hash).Forget();
}

// Takes the strings by value, because the coroutine can outlive the caller's strings once it waits
// for the service.
Task<> FriendScreenController::RequestFriend(std::string name, std::string hash) {
    name = Trim(name);
    hash = Trim(hash);
    // Blank input ends here quietly: no request is sent and no result is reported.
    if (name.empty() || hash.empty())
        co_return;
    // The game itself writes numbers as in "#001".
    const std::optional<int> number = TryParse<int>(hash.starts_with('#') ? hash.substr(1) : hash);
    // Stays false both when the text after the optional "#" is no number and when the service
    // turns the request down. "#001" is read as 1 and sent, while "abc" is reported as a name that
    // was not found.
    bool isSent = false;
    if (number)
        isSent = co_await _friendService->Request(name, *number);
    else
        _friendService->NotifyRequestResult(FriendshipRequestStatus::NoNameFound);
    // The view is checked after the wait, since it may have been unbound in the meantime. It gets
    // the trimmed texts back, so the player can correct them.
    if (!isSent && _view)
        _view->ReturnRequest(name, hash);
}

}

#include "social/card/PlayerDetailScreen.h"

#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"
#include "player/commands/PlayerFilters.h"
#include "session/features/EntityFeature.h"
#include "session/features/ProfileFeature.h"
#include "social/card/AttributeSelectionPopup.h"
#include "social/report/ReportPlayerController.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

using namespace Engine;
using FriendsSystem::FriendshipStatus;
using Localization::LocalizationKey;
using ProfileSystem::Role;
using ProfileSystem::RoleId;
using ScreenFlow::ScreenArguments;
using ScreenFlow::ScreenManager;
using Utils::ServiceLocator;

namespace {

// The current connection, or none once it has ended.
const Connection::ConnectionController::ConnectionRef& CurrentConnection() {
    return ServiceLocator::Get<Connection::ConnectionController>()->Connection();
}

}

void PlayerDetailScreen::OnCreated() {
    _closeButton->OnClick().Subscribe(this, [] { ServiceLocator::Get<ScreenManager>()->MoveBack(); });
    _addFriendButton->OnClick().Subscribe(this, &PlayerDetailScreen::OnAddFriendClicked);
    _reportPlayer->OnClick().Subscribe(this, &PlayerDetailScreen::OnReportClicked);
    _editRoleNickNameButton->OnClick().Subscribe(this, [this] { _roleNicknameInputField->SetFocus(); });
    _roleCell->OnClick().Subscribe(this, &PlayerDetailScreen::OnRoleClicked);
}

Routine PlayerDetailScreen::Show(ScreenArguments args) {
    const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    // The player may have left the world while the card was opening.
    if (!player)
        throw CancelledError();
    _profile = args ? Ref(&args.As<ProfileSystem::IUserProfile>()) : player->Profile();
    _isLocalPlayer = ProfileSystem::ProfileExtension::IsLocalPlayer(*_profile);
    _profile->NicknameChanged().Subscribe(this, &PlayerDetailScreen::ShowNickname);
    _profile->TempNameChanged().Subscribe(this, &PlayerDetailScreen::ShowRoleNickname);
    ShowNickname(_profile->Nickname());
    ShowHashtag(_profile->NicknameHash());
    ShowRoleNickname(_profile->TempName());
    _playerThumbnail->LoadPlayerThumb(*_profile);

    _friendService = ServiceLocator::Get<FriendService>();
    _friendService->EntryAdded().Subscribe(this, &PlayerDetailScreen::OnEntryAdded);
    _friendService->EntryRemoved().Subscribe(this, &PlayerDetailScreen::OnEntryRemoved);
    if (const EntryRef entry = (*_friendService)[_profile->UserId()])
        OnEntryAdded(entry);
    else
        RefreshUi();

    _attributesDisplay->Initialize(*_profile);
    const std::optional<RoleId> role = _profile->Role();
    UpdateRoleCell(role ? std::optional(static_cast<int>(*role)) : std::nullopt, Saving::No);
    _roleNicknameInputField->OnValueChanged().Subscribe(this, &PlayerDetailScreen::OnRoleNicknameChanged);
    _roleNicknameInputField->OnEndEdit().Subscribe(this, &PlayerDetailScreen::OnEditRoleNicknameEnd);
    _roleNicknameInputField->SetInteractable(_isLocalPlayer);
    _editRoleNickNameButton->Node().SetActive(_isLocalPlayer);
    _addFriendButton->Node().SetActive(!_isLocalPlayer);
    _reportPlayer->Node().SetActive(!_isLocalPlayer);
    return {};
}

Routine PlayerDetailScreen::Hide(ScreenArguments) {
    ReleaseFriendship();
    if (const auto service = std::exchange(_friendService, nullptr)) {
        service->EntryAdded().Unsubscribe(this, &PlayerDetailScreen::OnEntryAdded);
        service->EntryRemoved().Unsubscribe(this, &PlayerDetailScreen::OnEntryRemoved);
    }
    if (_profile) {
        _profile->NicknameChanged().Unsubscribe(this, &PlayerDetailScreen::ShowNickname);
        _profile->TempNameChanged().Unsubscribe(this, &PlayerDetailScreen::ShowRoleNickname);
    }
    _roleNicknameInputField->OnValueChanged().Unsubscribe(this, &PlayerDetailScreen::OnRoleNicknameChanged);
    _roleNicknameInputField->OnEndEdit().Unsubscribe(this, &PlayerDetailScreen::OnEditRoleNicknameEnd);
    return {};
}

// --- Friendship ---

void PlayerDetailScreen::OnEntryAdded(const EntryRef& entry) {
    if (entry->Profile()->UserId() != _profile->UserId())
        return;
    ReleaseFriendship();
    _friendship = entry;
    _friendship->HashtagChanged().Subscribe(this, &PlayerDetailScreen::ShowHashtag);
    _friendship->StatusChanged().Subscribe(this, &PlayerDetailScreen::OnStatusChanged);
    RefreshUi();
}

void PlayerDetailScreen::OnEntryRemoved(const EntryRef& entry) {
    if (entry != _friendship)
        return;
    ReleaseFriendship();
    RefreshUi();
}

void PlayerDetailScreen::ReleaseFriendship() {
    if (const EntryRef former = std::exchange(_friendship, nullptr)) {
        former->HashtagChanged().Unsubscribe(this, &PlayerDetailScreen::ShowHashtag);
        former->StatusChanged().Unsubscribe(this, &PlayerDetailScreen::OnStatusChanged);
    }
}

void PlayerDetailScreen::RefreshUi() {
    switch (_friendship ? _friendship->Status() : FriendshipStatus::REJECTED_REQUEST) {
    case FriendshipStatus::ESTABLISHED:
        return SetupActionButton(_alreadyFriendsKey, false);
    case FriendshipStatus::SENT_REQUEST:
        return SetupActionButton(_friendshipRequestedKey, false);
    case FriendshipStatus::RECEIVED_REQUEST:
        return SetupActionButton(_acceptFriendshipKey, true, &PlayerDetailScreen::AcceptFriendship);
    case FriendshipStatus::REJECTED_REQUEST:
        return SetupActionButton(_addFriendKey, true, &PlayerDetailScreen::AddFriend);
    default:
        throw InvalidOperationError("Unknown friendship state");
    }
}

void PlayerDetailScreen::SetupActionButton(
    const LocalizationKey& text, bool interactable, Task<> (PlayerDetailScreen::*action)()) {
    _addFriendButtonText->SetText(text.Localize());
    _addFriendButton->SetInteractable(interactable);
    _addFriendAction = action;
}

void PlayerDetailScreen::OnAddFriendClicked() {
    if (const auto action = _addFriendAction) {
        SetupActionButton(_processingKey, false);
        RunAction((this->*action)()).Forget();
    }
}

Task<> PlayerDetailScreen::RunAction(Task<> action) {
    co_await FailureOf(action);
    if (!IsDestroyed())
        RefreshUi();
    co_await action;
}

Task<> PlayerDetailScreen::AddFriend() {
    if (co_await _friendService->Request(_profile->UserId()))
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Default,
            _sendFriendRequestToastConfig, LocalizationKey("FriendRequestSentToast", "Friend request sent"));
}

Task<> PlayerDetailScreen::AcceptFriendship() {
    return _friendService->Accept(_friendship);
}

void PlayerDetailScreen::OnReportClicked() {
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        _reportScreen, ReportPlayer::ReportPlayerArgs{_profile->Nickname() + "#" + _profile->NicknameHash(),
                           _profile->UserId().ToString()});
}

// --- Role ---

void PlayerDetailScreen::UpdateRoleCell(std::optional<int> role, Saving saving) {
    const auto found = std::ranges::find_if(
        _listOfRoles->Roles, [&](const Ref<Role>& entry) { return role && entry->_id == RoleId(*role); });
    if (found != _listOfRoles->Roles.end())
        _roleCell->Init(
            {role, NameOf(**found), _isLocalPlayer ? std::optional(ActionType::Remove) : std::nullopt});
    else if (_isLocalPlayer)
        _roleCell->Init({{}, _addRoleLocalizationKey.Localize(), ActionType::Add});
    else
        _roleCell->Init({{}, _remotePlayerMissingRoleKey.Localize(), {}});
    if (_isLocalPlayer && saving == Saving::Yes && CurrentConnection())
        CurrentConnection()->Entity->SendRoleUpdate(_roleCell->Entry().Id);
}

void PlayerDetailScreen::OnRoleClicked(AttributeCellView& cell) {
    if (cell.Entry().ActionButton == ActionType::Remove)
        UpdateRoleCell({}, Saving::Yes);
    else if (cell.Entry().ActionButton == ActionType::Add)
        OpenRoleSelection();
}

void PlayerDetailScreen::OpenRoleSelection() {
    AttributeSelectionPopup::Args args;
    args.Title = LocalizationKey(ROLE_SELECTION_HEADER, "").Localize();
    for (const Ref<Role>& role : _listOfRoles->Roles)
        args.Attributes.push_back({static_cast<int>(role->_id), NameOf(*role), ActionType::Add});
    args.OnAttributeSelected = {
        this, [this](const AttributeEntry& chosen) { UpdateRoleCell(chosen.Id, Saving::Yes); }};
    ServiceLocator::Get<ScreenManager>()->SendTrigger(_attributeSelectionPopup, args);
}

// --- The role's name ---

void PlayerDetailScreen::OnEditRoleNicknameEnd(const std::string&) {
    // The field keeps a name that could not be stored until the player cancels.
    if (_roleNicknameInputField->IsEditCancelled())
        ShowRoleNickname(_profile->TempName());
    const std::string& roleNickname = _roleNicknameInputField->Text();
    if (roleNickname != _profile->TempName())
        SubmitRoleNickname(roleNickname).Forget();
}

Task<> PlayerDetailScreen::SubmitRoleNickname(std::string roleNickname) {
    const Ref<Server::ServerConnection> connection = CurrentConnection();
    if (!connection)
        co_return;
    const Ref<IDisposable> waitingPopup =
        co_await Utils::Extensions::ScreenManagerExtensions::ShowControlledPopup(
            ServiceLocator::Get<ScreenManager>(), ServiceLocator::Get<Main::ScreenRegistry>()->Waiting());
    co_await Delay(ShortestWait);
    const Task<std::string> request = connection->Profile->UpdateRoleNickname(roleNickname);
    const CancellationToken limit = CancelledAfter(LongestRequest);
    co_await WaitUntil([=] { return request.IsCompleted() || limit.IsCancelled(); });
    // The request is cancelled if the connection ends.
    const bool isAnswered = !limit.IsCancelled() && !request.IsCancelled();
    const std::string refusal = isAnswered ? request.Get() : "UnknownErrorToast";
    if (!refusal.empty() && !IsDestroyed())
        _roleNicknameInputField->SetErrorMessage(LocalizationKey(refusal, refusal).Localize());
    waitingPopup->Dispose();
}

}

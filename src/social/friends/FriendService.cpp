/*
 * Keeps the list of friendships by user id, announces entries that are added or removed, and sends
 * the player's requests to the server. Request, Accept and Reject leave the list alone; it changes
 * when a record reaches UpdateFriendshipFromServer, or when Refresh empties it. Requests go
 * through Feature, which throws when there is no connection, so callers must expect a
 * CancelledError. Status subscriptions follow one user across entries that come and go.
 */
#include "social/friends/FriendService.h"

#include "engine/tasks/FailureOf.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "net/server/GravelwingServer.h"
#include "session/friends/FriendExceptions.h"
#include "world/analytics/FriendshipStatusEvent.h"
#include "world/analytics/VisitFriendEvent.h"

namespace Quenlow::Zimbary::Gameplay::Friends {

using namespace Engine;
using namespace Analytics::GameAnalyticsEvent;
using Data::LiveFriendshipEntry;

namespace {

template <class Event, class... Arguments>
void Log(Arguments&&... arguments) {
    Vostra::VXCore::Analytics::AnalyticsManager::Instance()->LogEvent(
        Make<Event>(std::forward<Arguments>(arguments)...));
}

void LogStatus(
    const FriendService::UserId& user, FriendshipStatusEvent::FriendshipRequestStatus requestStatus) {
    Log<FriendshipStatusEvent>(FriendshipStatusParameters{user.ToString(), requestStatus});
}

// Forwards the status of one user's entry while entries are added and removed.
class StatusSubscription final : public Counted, public IDisposable {
public:
    using Status = FriendService::FriendshipStatus;
    using EntryRef = FriendService::EntryRef;

    StatusSubscription(
        FriendService& service, FriendService::UserId id, Callback<void(const Status&)> callback)
        : _service(service)
        , _id(std::move(id))
        , _callback(std::move(callback)) {
        // An entry that is already listed won't be announced again, so it is attached by hand. The
        // callback then runs before the constructor returns.
        if (const EntryRef entry = service[_id])
            Attach(entry);
        service.EntryAdded().Subscribe(this, &StatusSubscription::Attach);
        service.EntryRemoved().Subscribe(this, &StatusSubscription::OnRemoved);
    }

    void Dispose() override {
        Detach();
        if (!_service)
            return;
        _service->EntryAdded().Unsubscribe(this, &StatusSubscription::Attach);
        _service->EntryRemoved().Unsubscribe(this, &StatusSubscription::OnRemoved);
    }

private:
    void Attach(const EntryRef& entry) {
        if (entry->Profile()->UserId() != _id)
            return;
        // After a Refresh the same user gets a new entry object. Without Detach the callback would
        // stay on the old one too.
        Detach();
        _entry = entry;
        _entry->StatusChanged().Subscribe(_callback);
        _callback(entry->Status());
    }

    void Detach() {
        if (_entry)
            _entry->StatusChanged().Unsubscribe(_callback);
        _entry = nullptr;
    }

    void OnRemoved(const EntryRef& entry) {
        // Losing the entry is reported as REJECTED_REQUEST, also when Refresh removes it; the real
        // status follows if the user is added again.
        if (entry->Profile()->UserId() == _id)
            _callback(Status::REJECTED_REQUEST);
    }

    const Handle<FriendService> _service;
    const FriendService::UserId _id;
    const Callback<void(const Status&)> _callback;
    EntryRef _entry;
};

}

FriendService::FriendService(
    Ref<Connection::ConnectionController> connectionController, Ref<Player::PlayerService> playerService)
    : _connectionController(std::move(connectionController))
    , _playerService(std::move(playerService)) {
    _connectionController->ServerChanged().Subscribe(this, &FriendService::OnServerChanged);
    _playerService->PlayerAdded().Subscribe(this, &FriendService::OnPlayerAdded);
    _playerService->PlayerRemoved().Subscribe(this, &FriendService::OnPlayerRemoved);
}

void FriendService::Dispose() {
    _connectionController->ServerChanged().Unsubscribe(this, &FriendService::OnServerChanged);
    if (const ConnectionRef& connection = _connectionController->Connection())
        connection->RemoveLoggedIn({this, &FriendService::OnLoggedIn});
    _playerService->PlayerAdded().Unsubscribe(this, &FriendService::OnPlayerAdded);
    _playerService->PlayerRemoved().Unsubscribe(this, &FriendService::OnPlayerRemoved);
}

void FriendService::OnServerChanged(const ConnectionRef& connection) {
    if (connection)
        connection->OnLoggedIn({this, &FriendService::OnLoggedIn});
}

Ref<Server::Features::FriendsFeature> FriendService::Feature() const {
    if (const ConnectionRef& connection = _connectionController->Connection())
        return connection->Friends;
    throw CancelledError();
}

// --- The list ---

std::vector<FriendService::EntryRef> FriendService::Friendships() const {
    const std::vector<LiveEntry> entries = _entries.Values();
    return {entries.begin(), entries.end()};
}

std::vector<FriendService::EntryRef> FriendService::ByStatus(FriendshipStatus status) const {
    std::vector<EntryRef> entries = Friendships();
    std::erase_if(entries, [status](const EntryRef& entry) { return entry->Status() != status; });
    return entries;
}

Ref<IDisposable> FriendService::SubscribeToStatus(
    UserId id, Callback<void(const FriendshipStatus&)> callback) {
    return Make<StatusSubscription>(*this, std::move(id), std::move(callback));
}

void FriendService::UpdateFriendshipFromServer(
    const UserId& subject, const EntryRef& record, bool showFriendshipToast) {
    // A rejected record means that the friendship is over. The entry is taken out before the
    // event, so handlers no longer find it; for an unknown user nothing is raised.
    if (record->Status() == FriendshipStatus::REJECTED_REQUEST) {
        if (const std::optional<LiveEntry> removed = _entries.Take(subject))
            _entryRemoved.Raise(*removed);
        return;
    }
    // A known entry is updated in place, so whoever holds it keeps the same object and no second
    // EntryAdded is raised. It also gets no toast.
    if (const LiveEntry* const known = _entries.Find(subject)) {
        // A copy of the reference: handlers may remove the entry from the list.
        LiveEntry(*known)->SetInner(record);
        return;
    }
    // Handlers of EntryAdded read the profile's user id without a test, so an entry without a
    // profile must not get into the list.
    if (!record->Profile()) {
        Engine::Log::Warning("There is a friendship with somebody unknown: " + subject.ToString());
        return;
    }
    const auto entry = Make<LiveFriendshipEntry>(record);
    _entries.Add(subject, entry);
    _entryAdded.Raise(entry);
    if (showFriendshipToast && entry->Status() == FriendshipStatus::RECEIVED_REQUEST && ToastObserver)
        ToastObserver->OnFriendshipInvitationReceived(entry);
}

bool FriendService::IsFriend(const UserId& user) const {
    const EntryRef entry = (*this)[user];
    return entry && entry->Status() == FriendshipStatus::ESTABLISHED;
}

void FriendService::SetOnline(const UserId& user, bool isOnline) {
    if (const LiveEntry* const entry = _entries.Find(user))
        (*entry)->SetIsOnline(isOnline);
}

Task<> FriendService::Refresh() {
    // The copy outlives Clear, and the events come after it, so handlers already see an empty
    // list.
    const std::vector<LiveEntry> former = _entries.Values();
    _entries.Clear();
    for (const LiveEntry& entry : former)
        _entryRemoved.Raise(entry);
    co_await Feature()->GetFriends();
}

// --- Requests ---

void FriendService::NotifyRequestResult(FriendshipRequestStatus status) const {
    if (ToastObserver)
        ToastObserver->OnFriendshipRequestResult(status);
}

Task<bool> FriendService::Request(std::string name, int hash) {
    const UserId user = co_await Feature()->GetUserId(std::move(name), hash);
    // Among those who can become a friend, nobody finds himself.
    const auto player = _playerService->TryGetLocalPlayer();
    // An unknown name and the player's own both end in NoNameFound. Before there is a local
    // player, only the first can be detected.
    if (!user.IsNullOrEmpty() && !(player && player->Id() == user))
        co_return co_await Request(user);
    NotifyRequestResult(FriendshipRequestStatus::NoNameFound);
    co_return false;
}

Task<bool> FriendService::Request(UserId user) {
    // Count includes entries whatever their status, so open requests use up places too: with a
    // limit of 50, 45 friends and 5 requests fill the list. This test comes first, so a full list
    // is reported even for a friend.
    if (_entries.Count() >= MaxFriends) {
        NotifyRequestResult(FriendshipRequestStatus::ListIsFull);
        co_return false;
    }
    if (IsFriend(user)) {
        NotifyRequestResult(FriendshipRequestStatus::AlreadyFriends);
        co_return false;
    }
    co_await Feature()->ChangeFriendshipStatus(user, Operation::Add);
    LogStatus(user, FriendshipStatusEvent::FriendshipRequestStatus::SendRequest);
    NotifyRequestResult(FriendshipRequestStatus::Success);
    co_return true;
}

Task<> FriendService::Accept(EntryRef entry) {
    const UserId user = entry->Profile()->UserId();
    // The caller's entry may be out of date, so the list decides. If the request has gone or has
    // been answered, nothing is sent.
    const EntryRef current = (*this)[user];
    if (!current || current->Status() != FriendshipStatus::RECEIVED_REQUEST)
        co_return;
    co_await Answer(user, Operation::Accept);
    LogStatus(user, FriendshipStatusEvent::FriendshipRequestStatus::Accept);
}

Task<> FriendService::Reject(EntryRef entry) {
    const UserId user = entry->Profile()->UserId();
    co_await Answer(user, Operation::Reject);
    LogStatus(user, FriendshipStatusEvent::FriendshipRequestStatus::Reject);
}

Task<> FriendService::Answer(UserId user, Operation operation) {
    // Feature may throw, so it is called before the user is marked; otherwise the mark would stay
    // and block later answers.
    const Ref<Server::Features::FriendsFeature> feature = Feature();
    // One answer at a time for each user: on a double click the second insert fails and the call
    // ends as cancelled, before anything is sent.
    if (!_answering.insert(user).second)
        throw CancelledError();
    const Task<> reply = feature->ChangeFriendshipStatus(user, operation);
    // Waits for the end of the reply without throwing, so that the mark is removed after a failure
    // as well. The second wait then passes the failure on to the caller.
    co_await FailureOf(reply);
    _answering.erase(user);
    co_await reply;
}

Task<> FriendService::TryVisitFriend(UserId friendId, std::string nickname) {
    if (ToastObserver)
        ToastObserver->OnTryingToTeleportToFriend(nickname);
    std::exception_ptr failure;
    // A refusal by the server is logged as plain information, a cancelled visit gives no failure
    // toast, and other failures, the FormatError below included, are logged as exceptions. The
    // specific handlers must stay above the general one.
    try {
        const auto reply = co_await Feature()->VisitFriend(friendId);
        // The present connection is only given up for a valid address.
        if (reply.serveraddress().empty() || reply.serverport() <= 0)
            throw FormatError("The friend's game server has no address.");
        co_await _connectionController->Connect(Make<Server::Gravelwing::GravelwingServer>(
            reply.serveraddress(), reply.serverport(), reply.serverudpport(), reply.gameservertype()));
    } catch (const Exceptions::TeleportToFriendException& refusal) {
        Engine::Log::Info(refusal.what());
        failure = std::current_exception();
    } catch (const CancelledError&) {
        // The connection has ended, which another popup reports.
        Log<VisitFriendEvent>(friendId.ToString(), false);
        co_return;
    } catch (...) {
        failure = std::current_exception();
        Engine::Log::Exception(failure);
    }
    if (failure && ToastObserver)
        ToastObserver->OnTeleportingToFriendFailed(failure);
    // A null failure means that Connect has finished without throwing, so the visit counts as
    // successful.
    Log<VisitFriendEvent>(friendId.ToString(), !failure);
}

}

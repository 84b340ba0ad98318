#pragma once

#include "player/players/PlayerService.h"
#include "session/features/FriendsFeature.h"
#include "session/friends/IWriteHandle.h"
#include "social/friends/IFriendServiceToastObserver.h"
#include "social/friends/LiveFriendshipEntry.h"

#include <unordered_set>

namespace Quenlow::Zimbary::Gameplay::Friends {

// The player's friends and open friendship requests. The list changes only when the server reports a change,
// never directly by a request. A service, also registered as IWriteHandle.
class FriendService final : public Engine::Counted,
                            public FriendsSystem::IWriteHandle,
                            public Engine::IDisposable {
public:
    using UserId = Server::DataStructures::UserId;
    using FriendshipStatus = FriendsSystem::FriendshipStatus;
    using FriendshipRequestStatus = Friends::FriendshipRequestStatus;
    using EntryRef = Engine::Ref<FriendsSystem::IFriendshipEntry>;

    FriendService(Engine::Ref<Connection::ConnectionController> connectionController,
        Engine::Ref<Player::PlayerService> playerService);

    // May be none.
    Engine::Handle<IFriendServiceToastObserver> ToastObserver;

    // --- The list ---

    std::vector<EntryRef> Friendships() const;
    std::vector<EntryRef> ByStatus(FriendshipStatus status) const;

    // None if the user is not in the list.
    EntryRef operator[](const UserId& user) const { return _entries.ValueOr(user, nullptr); }

    Engine::EventPort<void(const EntryRef&)>& EntryAdded() { return _entryAdded; }

    Engine::EventPort<void(const EntryRef&)>& EntryRemoved() { return _entryRemoved; }

    // Calls back with the friendship status: immediately if the user is in the list, and on each change. A
    // user who is removed from the list counts as rejected. Ends when the result is disposed.
    Engine::Ref<Engine::IDisposable> SubscribeToStatus(
        UserId id, Engine::Callback<void(const FriendshipStatus&)> callback);

    // --- Requests ---

    // Returns whether the request was sent. It isn't if there is no such user, if the two are friends
    // already, or if the list is full.
    Engine::Task<bool> Request(std::string name, int hash);
    Engine::Task<bool> Request(UserId user);

    // Tells the player what has become of his request.
    void NotifyRequestResult(FriendshipRequestStatus status) const;

    // Accepts a request, unless it has been answered or withdrawn meanwhile.
    Engine::Task<> Accept(EntryRef entry);
    // Rejects a request or ends a friendship.
    Engine::Task<> Reject(EntryRef entry);

    // Connects to the friend's game server. Never throws: failures are reported to the observer.
    Engine::Task<> TryVisitFriend(UserId friendId, std::string nickname);

    // Clears the list and requests it from the server again.
    Engine::Task<> Refresh();

    void RefreshFriends() { Refresh().Forget(); }

    // --- Callbacks ---

    void UpdateFriendshipFromServer(
        const UserId& subject, const EntryRef& record, bool showFriendshipToast) override;
    bool IsFriend(const UserId& user) const override;
    void Dispose() override;

private:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;
    using LiveEntry = Engine::Ref<Data::LiveFriendshipEntry>;
    using Operation = Server::Features::FriendsFeature::FriendOperation;

    static constexpr std::size_t MaxFriends = 100;

    // The feature of the current connection. Without a connection it throws CancelledError, so that a request
    // ends like one that was running when the connection ended.
    Engine::Ref<Server::Features::FriendsFeature> Feature() const;
    void OnServerChanged(const ConnectionRef& connection);

    void OnLoggedIn(const Server::Generated::LoginResponse&) { RefreshFriends(); }

    void OnPlayerAdded(const Engine::Ref<Player::APlayerController>& player) {
        SetOnline(player->Id(), true);
    }

    void OnPlayerRemoved(const Engine::Ref<Player::APlayerController>& player) {
        SetOnline(player->Id(), false);
    }

    // Sends the answer to a request. Cancelled if another one is under way: buttons can be pressed again
    // until the server has replied.
    Engine::Task<> Answer(UserId user, Operation operation);
    void SetOnline(const UserId& user, bool isOnline);

    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Player::PlayerService> _playerService;
    Engine::OrderedMap<UserId, LiveEntry> _entries;
    // The users whose requests are being answered.
    std::unordered_set<UserId> _answering;
    Engine::Event<void(const EntryRef&)> _entryAdded;
    Engine::Event<void(const EntryRef&)> _entryRemoved;
};

}

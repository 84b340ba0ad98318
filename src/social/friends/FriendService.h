#pragma once

#include "player/players/PlayerService.h"
#include "session/friends/IWriteHandle.h"
#include "social/friends/IFriendServiceToastObserver.h"
#include "social/friends/LiveFriendshipEntry.h"

namespace Quenlow::Zimbary::Gameplay::Friends {

// The player's friends, and those with whom a request is open. The list follows what the server says, never
// what the player asks for. A service, also as IWriteHandle.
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

    // None for somebody who is not listed.
    EntryRef operator[](const UserId& user) const { return _entries.ValueOr(user, nullptr); }

    Engine::EventPort<void(const EntryRef&)>& EntryAdded() { return _entryAdded; }

    Engine::EventPort<void(const EntryRef&)>& EntryRemoved() { return _entryRemoved; }

    // Tells how the player stands to somebody: at once if he is listed, and from then on. Who leaves the list
    // counts as rejected. Lasts until the result is disposed.
    Engine::Ref<Engine::IDisposable> SubscribeToStatus(
        UserId id, Engine::Callback<void(const FriendshipStatus&)> callback);

    // --- What the player asks for ---

    // Tells whether the request was sent. It is not if they are friends already, or if the list is full.
    Engine::Task<bool> Request(std::string name, int hash);
    Engine::Task<bool> Request(UserId user);

    Engine::Task<> Accept(EntryRef entry);
    // Also ends a friendship.
    Engine::Task<> Reject(EntryRef entry);

    // Goes to the friend's game server. Never fails: the observer hears of it.
    Engine::Task<> TryVisitFriend(UserId friendId, std::string nickname);

    // Empties the list and asks the server for it.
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

    static constexpr std::size_t MostFriends = 100;

    // Throws InvalidOperationError without a connection.
    Engine::Ref<Server::Features::FriendsFeature> Feature() const;
    void OnServerChanged(const ConnectionRef& connection);

    void OnLoggedIn(const Server::Generated::LoginResponse&) { RefreshFriends(); }

    void OnPlayerAdded(const Engine::Ref<Player::APlayerController>& player) {
        SetOnline(player->Id(), true);
    }

    void OnPlayerRemoved(const Engine::Ref<Player::APlayerController>& player) {
        SetOnline(player->Id(), false);
    }

    void SetOnline(const UserId& user, bool isOnline);
    void Tell(FriendshipRequestStatus status) const;

    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Player::PlayerService> _playerService;
    Engine::OrderedMap<UserId, LiveEntry> _entries;
    Engine::Event<void(const EntryRef&)> _entryAdded;
    Engine::Event<void(const EntryRef&)> _entryRemoved;
};

}

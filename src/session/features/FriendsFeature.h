#pragma once

#include "engine/tasks/Task.h"
#include "protocol/friends.pb.h"
#include "protocol/teleport.pb.h"
#include "session/features/Feature.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Requests and changes friendships on the server. Each record that the server sends is passed to the list of
// friends.
class FriendsFeature final : public Feature {
public:
    enum class FriendOperation : int { Add, Accept, Reject };

    explicit FriendsFeature(Engine::Ref<IServer> server);

    // Requests all friendships. Fails with GetFriendsException if the server refuses.
    Engine::Task<> GetFriends() const;

    // The user with this nickname and number; empty if there is none.
    Engine::Task<DataStructures::UserId> GetUserId(std::string name, int hash) const;

    // Fails with the exception of the operation if the server refuses.
    Engine::Task<> ChangeFriendshipStatus(DataStructures::UserId userId, FriendOperation op) const;

    // Requests the place where the friend plays. Fails with TeleportToFriendException if the server refuses.
    Engine::Task<Generated::TeleportResponse> VisitFriend(DataStructures::UserId friendId) const;

private:
    void OnFriendChanged(const Generated::FriendData& message);
};

}

#pragma once

#include "engine/tasks/Task.h"
#include "protocol/friends.pb.h"
#include "protocol/teleport.pb.h"
#include "session/features/Feature.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Friendships, as the server keeps them. Every record that it sends goes to the list of friends.
class FriendsFeature final : public Feature {
public:
    enum class FriendOperation : int { Add, Accept, Reject };

    explicit FriendsFeature(Engine::Ref<IServer> server);

    // Asks for all friendships. A refusal is a GetFriendsException.
    Engine::Task<> GetFriends() const;

    // The user with this nickname and number; empty if there is none.
    Engine::Task<DataStructures::UserId> GetUserId(std::string name, int hash) const;

    // A refusal is the exception of the operation.
    Engine::Task<> ChangeFriendshipStatus(DataStructures::UserId userId, FriendOperation op) const;

    // Where the friend plays. A refusal is a TeleportToFriendException.
    Engine::Task<Generated::TeleportResponse> VisitFriend(DataStructures::UserId friendId) const;

private:
    void OnFriendChanged(const Generated::FriendData& message);
};

}

#pragma once

#include "session/friends/IFriendshipEntry.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::Friends {

// How a request for a friendship has ended.
enum class FriendshipRequestStatus : int { Success, NoNameFound, AlreadyFriends };

// Hears what the player is to be told about his friends.
class IFriendServiceToastObserver {
public:
    virtual ~IFriendServiceToastObserver() = default;
    virtual void OnFriendshipRequestResult(FriendshipRequestStatus requestStatus) = 0;
    virtual void OnFriendshipInvitationReceived(
        const Engine::Ref<FriendsSystem::IFriendshipEntry>& friendshipEntry) = 0;
    virtual void OnTryingToTeleportToFriend(const std::string& nickname) = 0;
    // A refusal by the server is a TeleportToFriendException.
    virtual void OnTeleportingToFriendFailed(std::exception_ptr failure) = 0;
};

}

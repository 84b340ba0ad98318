#pragma once

#include "session/friends/IFriendshipEntry.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::Friends {

// The result of a friendship request.
enum class FriendshipRequestStatus : int { Success, NoNameFound, AlreadyFriends, ListIsFull };

// Receives events about friends that the player should be notified of.
class IFriendServiceToastObserver {
public:
    virtual ~IFriendServiceToastObserver() = default;
    virtual void OnFriendshipRequestResult(FriendshipRequestStatus requestStatus) = 0;
    virtual void OnFriendshipInvitationReceived(
        const Engine::Ref<FriendsSystem::IFriendshipEntry>& friendshipEntry) = 0;
    virtual void OnTryingToTeleportToFriend(const std::string& nickname) = 0;
    // The failure is a TeleportToFriendException if the server has refused.
    virtual void OnTeleportingToFriendFailed(std::exception_ptr failure) = 0;
};

}

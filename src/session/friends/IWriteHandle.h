#pragma once

#include "session/friends/IFriendshipEntry.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

// The part of the list of friends that the connection to the game server uses. A service.
class IWriteHandle {
public:
    virtual ~IWriteHandle() = default;

    // Updates the list with the record of one friendship from the server.
    virtual void UpdateFriendshipFromServer(const ProfileSystem::UserId& subject,
        const Engine::Ref<IFriendshipEntry>& record, bool showFriendshipToast) = 0;

    // Whether the user is a friend of the player; an open request does not count.
    virtual bool IsFriend(const ProfileSystem::UserId& user) const = 0;
};

}

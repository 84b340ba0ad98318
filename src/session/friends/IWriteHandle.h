#pragma once

#include "session/friends/IFriendshipEntry.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

// What the connection to the game server tells the list of friends, and asks of it. A service.
class IWriteHandle {
public:
    virtual ~IWriteHandle() = default;

    // Takes what the server says of one friendship.
    virtual void UpdateFriendshipFromServer(const ProfileSystem::UserId& subject,
        const Engine::Ref<IFriendshipEntry>& record, bool showFriendshipToast) = 0;

    // Whether the two are friends, not only asked.
    virtual bool IsFriend(const ProfileSystem::UserId& user) const = 0;
};

}

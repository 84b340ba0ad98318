#pragma once

#include "engine/graphics/Texture.h"
#include "protocol/friends.pb.h"
#include "protocol/Protocol.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

using Server::Generated::FriendshipStatus;

// A user with whom the player has a friendship, or an open request for one. The events pass the new value.
class IFriendshipEntry : public Engine::Counted {
public:
    template <class T>
    using ChangedPort = Engine::EventPort<void(const T&)>;

    using Image = Engine::Ref<Engine::Texture>;

    virtual ChangedPort<std::string>& HashtagChanged() = 0;
    virtual ChangedPort<FriendshipStatus>& StatusChanged() = 0;
    virtual ChangedPort<bool>& IsOnlineChanged() = 0;
    virtual ChangedPort<Image>& ThumbChanged() = 0;

    virtual const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const = 0;
    // The part of the user's full nickname after the "#".
    virtual const std::string& Hashtag() const = 0;
    virtual FriendshipStatus Status() const = 0;
    virtual bool IsOnline() const = 0;
    virtual const Image& Thumb() const = 0;
};

}

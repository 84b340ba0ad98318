#pragma once

#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/AvatarMessage.h"
#include "world/profile/ProxyUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// Who an avatar is, and what it looks like.
class AvatarComponent final : public AEntityComponentOf<Messages::AvatarMessage> {
public:
    explicit AvatarComponent(ProfileSystem::UserId userId)
        : _profile(Engine::Make<ProfileSystem::ProxyUserProfile>(std::move(userId))) {}

    // The same object for as long as the avatar is there.
    Engine::Ref<ProfileSystem::IUserProfile> Profile() const { return _profile; }

    // What the profile tells from now on; it must be the same user's.
    void SetProfile(const Engine::Ref<ProfileSystem::IUserProfile>& profile) { _profile->SetInner(profile); }

    void Execute(const Messages::AvatarMessage& message) override { SetProfile(message.Profile); }

private:
    const Engine::Ref<ProfileSystem::ProxyUserProfile> _profile;
};

}

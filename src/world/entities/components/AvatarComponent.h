#pragma once

#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/AvatarMessage.h"
#include "world/profile/ProxyUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The profile of the player to whom an avatar belongs.
class AvatarComponent final : public AEntityComponentOf<Messages::AvatarMessage> {
public:
    explicit AvatarComponent(ProfileSystem::UserId userId)
        : _profile(Engine::Make<ProfileSystem::ProxyUserProfile>(std::move(userId))) {}

    // Always the same object as long as the avatar exists.
    Engine::Ref<ProfileSystem::IUserProfile> Profile() const { return _profile; }

    // Replaces the values of the profile. The new ones must belong to the same user.
    void SetProfile(const Engine::Ref<ProfileSystem::IUserProfile>& profile) { _profile->SetInner(profile); }

    void Execute(const Messages::AvatarMessage& message) override { SetProfile(message.Profile); }

private:
    const Engine::Ref<ProfileSystem::ProxyUserProfile> _profile;
};

}

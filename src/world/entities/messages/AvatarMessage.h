/*
 * Brings a profile to the AvatarComponent of an avatar. It refers to the whole profile, not to a
 * single change, so the message itself does not tell which part differs.
 */
#pragma once

#include "world/entities/AEntityMessage.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The look or name of an avatar has changed.
class AvatarMessage final : public AEntityMessage {
public:
    AvatarMessage(EntityId subject, Engine::Ref<ProfileSystem::IUserProfile> profile)
        : AEntityMessage(std::move(subject))
        , Profile(std::move(profile)) {}

    ComponentType GetComponentType() const override;

    const Engine::Ref<ProfileSystem::IUserProfile> Profile;
};

}

/*
 * Answers velocity and grounding queries with constants, so the avatar's state does not depend on
 * any physics or input.
 */
#pragma once

#include "avatar/IGroundingInfoProvider.h"
#include "avatar/IVelocityProvider.h"
#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Makes an avatar stand still on ordinary ground.
class EditAvatarMovementProvider final : public Engine::Component,
                                         public Gameplay::Animation::IVelocityProvider,
                                         public IGroundingInfoProvider {
public:
    Engine::Vector3 Velocity() const override { return {}; }

    // Reports ground on each call, so the avatar is at no time airborne.
    Zimbary::GroundingInfo GroundingInfo() const override { return {true, SurfaceType::Default}; }
};

}

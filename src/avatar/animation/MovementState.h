#pragma once

#include "avatar/animation/BindableState.h"
#include "avatar/GroundingInfo.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// How an avatar moves. Animators choose their steps and jumps by it.
class MovementState final : public BindableState {
public:
    // Only told when it has changed by more than this, in units a second; what is as slow counts as rest.
    static constexpr float VELOCITY_CHANGE_SENSITIVITY = 0.01f;

    void SetVelocity(const Engine::Vector3& velocity);
    void SetIsOnGround(bool isOnGround) const;
    void SetCurrentSurface(SurfaceType surface) const;

private:
    Engine::Vector3 _lastUpdatedVelocity{0};
};

}

#pragma once

#include "avatar/animation/BindableState.h"
#include "avatar/GroundingInfo.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// An avatar's movement, as animator parameters that choose its steps and jumps.
class MovementState final : public BindableState {
public:
    // The smallest change of velocity, in units per second, that reaches the animators. Speeds up to this
    // count as rest.
    static constexpr float VELOCITY_CHANGE_SENSITIVITY = 0.01f;

    void SetVelocity(const Engine::Vector3& velocity);
    void SetIsOnGround(bool isOnGround) const;
    void SetCurrentSurface(SurfaceType surface) const;

private:
    Engine::Vector3 _lastUpdatedVelocity{0};
};

}

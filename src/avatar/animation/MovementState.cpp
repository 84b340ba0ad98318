#include "avatar/animation/MovementState.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

using namespace Engine;

namespace {

constexpr int SPEED_PARAMETER = Animator::Hash("speed");
constexpr int HORIZONTAL_SPEED_PARAMETER = Animator::Hash("horizontalSpeed");
constexpr int VERTICAL_SPEED_PARAMETER = Animator::Hash("verticalSpeed");
constexpr int GROUND_PARAMETER = Animator::Hash("onGround");
constexpr int SURFACE_TYPE_PARAMETER = Animator::Hash("SurfaceType");

}

void MovementState::SetVelocity(const Vector3& velocity) {
    const bool isRest = Length(velocity) <= VELOCITY_CHANGE_SENSITIVITY;
    const Vector3 told = isRest ? Vector3(0) : velocity;
    // Who comes to rest is told to stand still, however slow he has been last: speeds above 0 end gestures.
    const bool hasChanged = isRest ? _lastUpdatedVelocity != told
                                   : Distance(_lastUpdatedVelocity, told) > VELOCITY_CHANGE_SENSITIVITY;
    if (!hasChanged)
        return;
    _lastUpdatedVelocity = told;
    // Who falls or climbs seems to move faster than he does.
    const float horizontalSpeed = Length(Vector3(told.x, 0, told.z)) * (std::abs(told.y) + 1);
    ForEach([&](Animator& animator) {
        animator.SetFloat(HORIZONTAL_SPEED_PARAMETER, horizontalSpeed);
        animator.SetFloat(VERTICAL_SPEED_PARAMETER, told.y);
        animator.SetFloat(SPEED_PARAMETER, Length(told));
    });
}

void MovementState::SetIsOnGround(bool isOnGround) const {
    ForEach([isOnGround](Animator& animator) { animator.SetBool(GROUND_PARAMETER, isOnGround); });
}

void MovementState::SetCurrentSurface(SurfaceType surface) const {
    ForEach([surface](Animator& animator) {
        animator.SetFloat(SURFACE_TYPE_PARAMETER, static_cast<float>(surface));
    });
}

}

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
    const Vector3 reported = isRest ? Vector3(0) : velocity;
    // Coming to rest is always reported, however small the change.
    const bool hasChanged = isRest ? _lastUpdatedVelocity != reported
                                   : Distance(_lastUpdatedVelocity, reported) > VELOCITY_CHANGE_SENSITIVITY;
    if (!hasChanged)
        return;
    _lastUpdatedVelocity = reported;
    // Rising and falling make the steps faster.
    const float horizontalSpeed = Length(Vector3(reported.x, 0, reported.z)) * (std::abs(reported.y) + 1);
    ForEach([&](Animator& animator) {
        animator.SetFloat(HORIZONTAL_SPEED_PARAMETER, horizontalSpeed);
        animator.SetFloat(VERTICAL_SPEED_PARAMETER, reported.y);
        animator.SetFloat(SPEED_PARAMETER, Length(reported));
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

/*
 * Derives the look of a remotely driven car from its velocity and turning rate alone, without
 * wheel physics. UpdateAnimation first picks the turning state, which RollWheels then uses to
 * steer the front wheels, and finally lets the sideways speed decide on smoke and skid marks. The
 * rolling angle carries over from frame to frame.
 */
#include "things/vehicles/driving/RemoteCarAnimator.h"

#include "engine/core/Clock.h"
#include "things/vehicles/driving/Driving.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;

namespace {

// Above this speed, in units per second, a sliding car leaves skid marks.
constexpr float MarkingSpeed = 12;
// Above this angular velocity, in degrees per second, the car counts as turning.
constexpr float TurningSpeed = 10;

}

RemoteCarAnimator::RemoteCarAnimator(Parts parts,
    const MovementController::IAngularVelocityProvider& angularVelocity,
    const Animation::IVelocityProvider& velocity, float maxSteering, const Engine::Transform& vehicle,
    float wheelRadius)
    : _parts(std::move(parts))
    , _angularVelocityProvider(angularVelocity)
    , _velocityProvider(velocity)
    , _maxSteering(maxSteering)
    , _transform(vehicle)
    , _wheelRadius(wheelRadius) {}

void RemoteCarAnimator::UpdateAnimation() {
    const Vector3 velocity = _velocityProvider.Velocity();
    const float speed = Length(velocity);
    if (speed < RemoteStandingSpeed) {
        // The identity rotation also straightens the front wheels. The stored rolling angle is
        // kept, and rolling continues from it.
        for (const auto& wheel :
            {_parts.FrontLeftMesh, _parts.FrontRightMesh, _parts.RearLeftMesh, _parts.RearRightMesh})
            wheel->SetLocalRotation(Quaternion());
        return;
    }
    const float turning = _angularVelocityProvider.AngularVelocity();
    // A positive rate means a turn to the right. Rates from -10 to 10 count as driving straight.
    _state = turning > TurningSpeed    ? State::TurningRight
             : turning < -TurningSpeed ? State::TurningLeft
                                       : State::Neutral;
    // The sign of the velocity along the car's forward axis tells driving forwards from reversing.
    RollWheels(speed, Dot(velocity, _transform.Forward()) > 0);
    ShowSlide(speed, std::abs(Dot(velocity, _transform.Right())));
}

void RemoteCarAnimator::RollWheels(float speed, bool isForward) {
    const float turns = speed / (_wheelRadius * 2 * std::numbers::pi_v<float>);
    const float seconds = Clock::FrameDuration();
    // At 10 units per second and a radius of 0.35, the wheel makes 4.55 turns per second, or about
    // 27 degrees in a frame of 1/60 second. The remainder keeps the angle small, and so precise,
    // on long drives.
    _currentEulerXAngle =
        std::fmod(_currentEulerXAngle + turns * 360 * (isForward ? seconds : -seconds), 360.0f);
    // In reverse, a car turns away from the side to which its front wheels point.
    float steering = 0;
    // Turning right while driving forwards gives the positive angle, and so does turning left in
    // reverse. The other two cases give the negative one.
    if (_state != State::Neutral)
        steering = (_state == State::TurningRight) == isForward ? _maxSteering : -_maxSteering;
    for (const auto& wheel : {_parts.FrontLeftMesh, _parts.FrontRightMesh})
        wheel->SetLocalEuler({_currentEulerXAngle, steering, 0});
    for (const auto& wheel : {_parts.RearLeftMesh, _parts.RearRightMesh})
        wheel->SetLocalEuler({_currentEulerXAngle, 0, 0});
}

void RemoteCarAnimator::ShowSlide(float speed, float sideSlip) {
    const bool isSliding = sideSlip > SlidingSpeed;
    SetSmoking(isSliding);
    // A car that slides sideways at 6 with a total speed of 10 smokes but leaves no marks.
    ShowSkids(isSliding && speed > MarkingSpeed);
}

void RemoteCarAnimator::StopAnimation() {
    SetSmoking(false);
    ShowSkids(false);
}

void RemoteCarAnimator::SetSmoking(bool isSmoking) const {
    // The handles must not be none; CarController leaves those out when it fills the parts.
    for (const Handle<ParticleSystem>& smoke : _parts.Smokes)
        isSmoking ? smoke->Play() : smoke->Stop();
}

void RemoteCarAnimator::ShowSkids(bool areShown) const {
    for (const Handle<TrailRenderer>& skid : _parts.Skids) {
        // Without a slide the trails stay disabled and their marks vanish at once.
        // CarController::StartDriving has to enable them again for the local player.
        skid->SetEnabled(areShown);
        skid->SetEmitting(areShown);
        if (!areShown)
            skid->Clear();
    }
}

}

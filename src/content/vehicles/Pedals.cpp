#include "content/vehicles/Pedals.h"

#include "engine/core/Clock.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/input/InputManager.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Quenlow::Zimbary::Gameplay::Vehicle::CarController;

namespace {

constexpr float LeastPush = 0.1f;
// Share of the steering angle that is left at top speed.
constexpr float CalmSteering = 0.7f;

}

void Pedals::OnStarted() {
    _actions = Ref(&Utils::ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions());
}

void Pedals::OnFrame() {
    if (_car->Current() != CarController::State::LocalControlled)
        return;
    const auto& controls = _actions->VehicleControls();
    Steer(controls.Horizontal().Value());
    Drive(controls.Vertical().Value(), controls.HandBreak().Value() > LeastPush);
}

void Pedals::Steer(float wanted) const {
    const float speed = std::abs(_car->CarSpeed()) / static_cast<float>(_car->maxSpeed);
    const float target = wanted * Lerp(1, CalmSteering, Clamp01(speed * 1.4f));
    const float missing = target - _car->SteeringAxis();
    // The change of the steering axis by one call of TurnLeft or TurnRight.
    const float step = Clock::FrameDuration() * 10 * _car->steeringSpeed;
    if (std::abs(wanted) < LeastPush)
        _car->ResetSteeringAngle();
    else if (missing > step / 2)
        _car->TurnRight();
    else if (missing < -step / 2)
        _car->TurnLeft();
}

void Pedals::Drive(float throttle, bool isBraked) {
    // The engine must not pull on while the car brakes to change its direction.
    _car->ThrottleOff();
    if (isBraked) {
        _car->Handbrake();
        _car->Brakes();
        _wasBraked = true;
        return;
    }
    if (std::exchange(_wasBraked, false)) {
        _car->RecoverTraction();
        ReleaseBrakes();
    }
    if (std::abs(throttle) > LeastPush) {
        _car->StopDecelerating();
        throttle > 0 ? _car->GoForward() : _car->GoReverse();
        return;
    }
    // The brakes hold a standing car, also on a slope.
    if (std::abs(_car->CarSpeed()) < 1)
        _car->Brakes();
    else
        _car->StartDecelerating();
}

void Pedals::ReleaseBrakes() const {
    for (const auto& wheel :
        {_car->frontLeftCollider, _car->frontRightCollider, _car->rearLeftCollider, _car->rearRightCollider})
        wheel->_brakeTorque = 0;
}

}

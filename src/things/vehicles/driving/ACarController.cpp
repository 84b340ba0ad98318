#include "things/vehicles/driving/ACarController.h"

#include "engine/core/Clock.h"
#include "physics/Physics.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;

void ACarController::OnLate() {
    if (_state == State::LocalControlled) {
        _up = Transform().Up();
        return;
    }
    // The share of the way to the new slope that the car takes in a second.
    constexpr float Speed = 8;
    _up = Normalized(Lerp(_up, GroundNormal(), Clamp01(Speed * Clock::FrameDuration())));
    // In degrees. A parked car must not move its colliders in each frame.
    constexpr float SmallestTurn = 0.1f;
    if (Angle(Transform().Up(), _up) > SmallestTurn)
        Transform().SetRotation(FromTo(Transform().Up(), _up) * Transform().Rotation());
}

Vector3 ACarController::GroundNormal() {
    // In seconds. The ground below a parked car hardly ever changes, so the car need not look in each frame.
    constexpr double ParkedPeriod = 0.25;
    const Vector3 position = Transform().Position();
    if (position == _probedPosition && Clock::Time() < _nextProbe)
        return _groundNormal;
    _probedPosition = position;
    _nextProbe = Clock::Time() + ParkedPeriod;
    const CastFilter others{.Accepts = [this](Collider& part) { return !part.Node().IsBelow(Node()); }};
    const auto ground = Physics::Raycast({position + Axis::Up, -Axis::Up}, 2, others);
    _groundNormal = ground ? ground->Normal : Axis::Up;
    return _groundNormal;
}

void ACarController::OnDestroyed() {
    if (_state == State::LocalControlled)
        _inputActions->VehicleControls().Disable();
    _inputActions = nullptr;
}

void ACarController::ChangeState(State state) {
    if (state == _state)
        return;
    if (_state == State::LocalControlled) {
        StopDriving();
        _inputActions->VehicleControls().Horn().Performed().Unsubscribe(this, &ACarController::PlayHorn);
        _inputActions->VehicleControls().Disable();
    }
    if (_state != State::NotControlled)
        _sfxResolver->StopSfx();

    switch (state) {
    case State::NotControlled:
        if (_carAnimator)
            _carAnimator->StopAnimation();
        break;
    case State::LocalControlled:
        StartDriving();
        _inputActions->VehicleControls().Horn().Performed().Subscribe(this, &ACarController::PlayHorn);
        _inputActions->VehicleControls().Enable();
        _carAnimator = this;
        _sfxResolver = this;
        _sfxResolver->StartSfx();
        break;
    case State::RemoteControlled:
        _carAnimator = _remoteCarAnimator.get();
        _sfxResolver = _remoteCarSfxResolver.get();
        _sfxResolver->StartSfx();
        break;
    }
    _state = state;
}

}

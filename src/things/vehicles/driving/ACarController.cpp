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
    _groundNormal = MeasureGround();
    return _groundNormal;
}

// Looks below the four wheels: the middle of the car may be above a kerb.
Vector3 ACarController::MeasureGround() const {
    constexpr float HalfWidth = 0.7f;
    constexpr float HalfLength = 1.1f;
    constexpr float Height = 1.6f;
    const CastFilter others{
        .Accepts = [this](Collider& part) { return part.GetInParents<ACarController>().Get() != this; }};
    const Quaternion heading = LookRotation(Transform().Forward() * Vector3(1, 0, 1));
    const auto groundAt = [&](float x, float z) {
        const Vector3 above = Transform().Position() + heading * Vector3(x, Height, z);
        const auto hit = Physics::Raycast({above, -Axis::Up}, 2 * Height, others);
        return hit ? std::optional(hit->Point) : std::nullopt;
    };
    const auto frontLeft = groundAt(-HalfWidth, HalfLength), frontRight = groundAt(HalfWidth, HalfLength);
    const auto backLeft = groundAt(-HalfWidth, -HalfLength), backRight = groundAt(HalfWidth, -HalfLength);
    if (!frontLeft || !frontRight || !backLeft || !backRight)
        return Axis::Up;
    return Normalized(Cross(*frontRight - *backLeft, *backRight - *frontLeft));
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

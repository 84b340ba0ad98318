/*
 * Simulates a car on four wheel colliders for the local player, and builds the helpers that take
 * over when another player drives. OnFrame stores the wheel speed and the car's own sideways and
 * forward velocity; the pedals, the handbrake and the sounds work with these stored values.
 * Driving functions write torque, steering angle and slip to the wheels, and UpdateAnimation
 * copies the result to the meshes. Slowing down and regaining grip go on by themselves in
 * routines. The body exists only between StartDriving and StopDriving, which ChangeState calls.
 */
#include "things/vehicles/driving/CarController.h"

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "player/movement/RemoteInterpolator.h"
#include "things/vehicles/driving/Driving.h"
#include "things/vehicles/driving/NopSfxResolver.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

// Above this speed, in kilometres per hour, sliding tyres squeal and leave marks.
constexpr float MarkingSpeed = 12;
// Above this speed, in units per second, a car that rolls the other way has to brake first.
constexpr float RollingSpeed = 1;
// Below this speed, in units per second, a car that rolls out is stopped.
constexpr float StandingSpeed = 0.25f;

}

void CarController::OnStarted() {
    _tires = {{{frontLeftCollider}, {frontRightCollider}, {rearLeftCollider}, {rearRightCollider}}};
    // SetSlip multiplies these stored values, not the current ones, so repeated calls don't add
    // up.
    for (Tire& tire : _tires)
        tire.ExtremumSlip = tire.Wheel->_sidewaysFriction.ExtremumSlip;
    if (_engineSfxController)
        _initialCarEngineSoundPitch = _engineSfxController->Pitch();
    StopAnimation();
    _inputActions = Ref(&ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions());

    RemoteCarAnimator::Parts parts{frontLeftMesh, frontRightMesh, rearLeftMesh, rearRightMesh, {}, {}};
    // Leaves out missing effects, because RemoteCarAnimator uses its lists without checking for
    // none.
    for (const auto& smoke : {RLWParticleSystem, RRWParticleSystem}) {
        if (smoke)
            parts.Smokes.push_back(smoke);
    }
    for (const auto& skid : {RLWTireSkid, RRWTireSkid}) {
        if (skid)
            parts.Skids.push_back(skid);
    }
    // One component serves as both providers. The animator and the sound resolver keep references
    // to it.
    const auto motion = Get<MovementController::RemoteInterpolator>();
    _remoteCarAnimator = std::make_unique<RemoteCarAnimator>(std::move(parts), *motion, *motion,
        static_cast<float>(maxSteeringAngle), Transform(), frontLeftCollider->_radius);
    if (_engineSfxController)
        _remoteCarSfxResolver = std::make_unique<RemoteCarSfxResolver>(*motion, _engineSfxController,
            _tireSfxController, Transform(), ServiceLocator::Get<Audio::AudioPlaybackLimiter>());
    else
        _remoteCarSfxResolver = std::make_unique<NopSfxResolver>();
}

// --- Start and end of driving ---

void CarController::StartDriving() {
    _carRigidbody = Node().Add<Rigidbody>();
    _carRigidbody->SetMass(Mass);
    _carRigidbody->SetCenterOfMass(bodyMassCenter);
    _wheelsGroup->SetActive(true);
    // RemoteCarAnimator leaves the skid marks disabled.
    for (const auto& skid : {RLWTireSkid, RRWTireSkid}) {
        if (skid)
            skid->SetEnabled(true);
    }
}

// The routine must stop first, because DecelerateCar uses the body that is destroyed next.
void CarController::StopDriving() {
    StopDecelerating();
    DestroyNow(*_carRigidbody);
    _wheelsGroup->SetActive(false);
}

void CarController::PlayHorn(const InputActionContext&) {
    _horn->PlaySound();
}

void CarController::OnFrame() {
    // ChangeState sets _carAnimator and _sfxResolver before it leaves this state, so both can be
    // used below.
    if (Current() == State::NotControlled)
        return;
    KeepOutOfOcean(Transform());
    if (Clock::RealTime() - _sfxLastUpdatedTime > SFX_UPDATE_TICK) {
        _sfxLastUpdatedTime = Clock::RealTime();
        _sfxResolver->UpdateSfx();
    }
    if (Current() == State::LocalControlled) {
        const float circumference = 2 * std::numbers::pi_v<float> * frontLeftCollider->_radius;
        // Turns per minute times metres per turn, converted to kilometres per hour. With a radius
        // of 0.35, a turn is 2.2 m, so 500 turns per minute give about 66. The value is negative
        // in reverse, and differs from the body's speed while the wheel spins or locks.
        _carSpeed = circumference * frontLeftCollider->Rpm() * 60 / 1000;
        // Turns the world velocity into the car's space, where x is sideways and z is along the
        // car.
        const Vector3 velocity = Inverse(_carRigidbody->RealRotation()) * _carRigidbody->Velocity();
        _localVelocityX = velocity.x;
        _localVelocityZ = velocity.z;
    }
    _carAnimator->UpdateAnimation();
}

// --- Steering ---

void CarController::Turn(float side) {
    // With a steeringSpeed of 0.5 the axis moves by 5 per second, so it goes from the middle to
    // one end in 0.2 seconds.
    _steeringAxis =
        std::clamp(_steeringAxis + side * Clock::FrameDuration() * 10 * steeringSpeed, -1.0f, 1.0f);
    SteerWheels();
}

void CarController::ResetSteeringAngle() {
    _steeringAxis = MoveTowards(_steeringAxis, 0, Clock::FrameDuration() * 10 * steeringSpeed);
    if (std::abs(frontLeftCollider->_steerAngle) < 1)
        _steeringAxis = 0;
    SteerWheels();
}

void CarController::SteerWheels() const {
    const float angle = _steeringAxis * static_cast<float>(maxSteeringAngle);
    // Closes a share of the gap at each call, whatever the frame's length. With 0.5 and a target
    // of 27 degrees, the wheels go from 0 to 13.5, then 20.25.
    for (const auto& wheel : {frontLeftCollider, frontRightCollider})
        wheel->_steerAngle = Lerp(wheel->_steerAngle, angle, Clamp01(steeringSpeed));
}

// --- Pedals ---

void CarController::UpdateDrift() {
    _isDrifting = std::abs(_localVelocityX) > SIDE_VELOCITY_DRIFT_PARTICLES_LIMIT;
    DriftCarPS();
}

void CarController::GoForward() {
    UpdateDrift();
    _throttleAxis = std::min(_throttleAxis + Clock::FrameDuration() * 3, 1.0f);
    if (_localVelocityZ < -RollingSpeed)
        Brakes();
    else
        Accelerate(RoundHalfToEven(_carSpeed) >= static_cast<float>(maxSpeed));
}

// Mirrors GoForward with a negative throttle, which makes the torque negative. _carSpeed is
// negative here too, hence the absolute value.
void CarController::GoReverse() {
    UpdateDrift();
    _throttleAxis = std::max(_throttleAxis - Clock::FrameDuration() * 3, -1.0f);
    if (_localVelocityZ > RollingSpeed)
        Brakes();
    else
        Accelerate(std::abs(RoundHalfToEven(_carSpeed)) >= static_cast<float>(maxReverseSpeed));
}

void CarController::Accelerate(bool isFastEnough) {
    if (isFastEnough) {
        ThrottleOff();
        return;
    }
    // Brakes leaves its torque on the wheels, so it has to be removed before the motor can drive
    // them.
    for (const Tire& tire : _tires)
        tire.Wheel->_brakeTorque = 0;
    // Full throttle with the default multiplier gives 1 * 2 * 55 = 110 at each wheel.
    SetMotorTorque(_throttleAxis * static_cast<float>(accelerationMultiplier) * TORQUE_MULTIPLIER);
}

void CarController::SetMotorTorque(float torque) const {
    for (const Tire& tire : _tires)
        tire.Wheel->_motorTorque = torque;
}

void CarController::ThrottleOff() {
    SetMotorTorque(0);
}

void CarController::DecelerateCar() {
    UpdateDrift();
    if (_throttleAxis != 0) {
        _throttleAxis = MoveTowards(_throttleAxis, 0, Clock::FrameDuration() * 10);
        if (std::abs(_throttleAxis) < 0.15f)
            _throttleAxis = 0;
    }
    // The default multiplier divides the velocity by 1.05 at each step. Ten steps, about a second
    // in the routine, leave some 61 percent of it.
    _carRigidbody->SetVelocity(
        _carRigidbody->Velocity() / (1 + static_cast<float>(decelerationMultiplier) * 0.025f));
    ThrottleOff();
    // Division alone would never bring the car to rest, and the routine has no end of its own.
    if (Length(_carRigidbody->Velocity()) < StandingSpeed) {
        _carRigidbody->SetVelocity(Vector3(0));
        StopDecelerating();
    }
}

// Calling this again while the routine runs doesn't start a second one, which would slow the car
// twice as fast.
void CarController::StartDecelerating() {
    if (!_deceleration)
        _deceleration = StartRoutine(DecelerateRepeatedly());
}

void CarController::StopDecelerating() {
    _deceleration.Stop();
}

Routine CarController::DecelerateRepeatedly() {
    constexpr float Pause = 0.1f;
    while (true) {
        // The pause comes first, so nothing slows down if StopDecelerating is called within it.
        co_await Delay(Pause);
        DecelerateCar();
    }
}

void CarController::Brakes() {
    for (const Tire& tire : _tires)
        tire.Wheel->_brakeTorque = static_cast<float>(brakeForce) * BRAKE_TORQUE_MULTIPLIER;
}

// --- Handbrake ---

void CarController::SetSlip(float factor) const {
    for (const Tire& tire : _tires)
        tire.Wheel->_sidewaysFriction.ExtremumSlip = tire.ExtremumSlip * factor;
}

// Call in each frame while the handbrake is pulled. The axis grows by 1 per second and scales the
// slip: with a multiplier of 5, an axis of 0.2 gives the authored slip and 0.5 gives 2.5 times as
// much. The multiplier must be at least 1, or the lower limit of the clamp would exceed the upper
// one.
void CarController::Handbrake() {
    // A pending recovery would lower the axis again and release the lock in the next frame.
    CancelRecovery();
    const auto multiplier = static_cast<float>(handbrakeDriftMultiplier);
    // The lower limit keeps the slip from falling below the authored value after a short pull.
    _driftingAxis = std::clamp(_driftingAxis + Clock::FrameDuration(), 1 / multiplier, 1.0f);
    _isDrifting = std::abs(_localVelocityX) > SIDE_VELOCITY_DRIFT_PARTICLES_LIMIT;
    if (_driftingAxis < 1)
        SetSlip(multiplier * _driftingAxis);
    // Must be set before DriftCarPS, which reads it to decide on the skid marks.
    _isTractionLocked = true;
    DriftCarPS();
}

// Undoes Handbrake step by step and calls itself again through RecoverInNextFrame until the slip
// is back. From an axis of 1 and with a multiplier of 5, the authored slip is reached at 0.2,
// after about 1.2 seconds.
void CarController::RecoverTraction() {
    _isTractionLocked = false;
    _driftingAxis = std::max(_driftingAxis - Clock::FrameDuration() / 1.5f, 0.0f);
    // One tyre can stand for all, since SetSlip applies the same factor to each.
    const Tire& first = _tires.front();
    const float slip = first.Wheel->_sidewaysFriction.ExtremumSlip;
    if (slip > first.ExtremumSlip) {
        SetSlip(static_cast<float>(handbrakeDriftMultiplier) * _driftingAxis);
        // Keeps a single recovery pending, even if the caller repeats RecoverTraction.
        CancelRecovery();
        _recovery = StartRoutine(RecoverInNextFrame());
    } else if (slip < first.ExtremumSlip) {
        // The last step may overshoot below the authored slip, so the exact values are put back.
        SetSlip(1);
        _driftingAxis = 0;
    }
}

Routine CarController::RecoverInNextFrame() {
    co_await Delay(Clock::FrameDuration());
    RecoverTraction();
}

// --- Animation ---

void CarController::DriftCarPS() {
    ShowSmoke(_isDrifting);
    // Smoke begins at a lower sideways speed than the marks: at 3 units per second without the
    // handbrake, the car smokes but leaves no marks. The handbrake replaces the sideways
    // condition, but not the one on speed.
    ShowSkids((_isTractionLocked || std::abs(_localVelocityX) > SlidingSpeed) &&
              std::abs(_carSpeed) > MarkingSpeed);
}

void CarController::ShowSmoke(bool isShown) const {
    for (const auto& smoke : {RLWParticleSystem, RRWParticleSystem}) {
        if (smoke)
            isShown ? smoke->Play() : smoke->Stop();
    }
}

void CarController::ShowSkids(bool areShown) const {
    for (const auto& skid : {RLWTireSkid, RRWTireSkid}) {
        // Changes only the emission, unlike RemoteCarAnimator, which also disables and clears the
        // trails.
        if (skid)
            skid->SetEmitting(areShown);
    }
}

void CarController::UpdateAnimation() {
    const auto show = [](const Handle<Engine::Transform>& mesh, const Handle<Wheel>& wheel) {
        mesh->SetPlacement(wheel->TyrePosition(), wheel->TyreRotation());
    };
    show(frontLeftMesh, frontLeftCollider);
    show(frontRightMesh, frontRightCollider);
    show(rearLeftMesh, rearLeftCollider);
    show(rearRightMesh, rearRightCollider);
}

// ChangeState calls this after StopDriving, so it must not use the body. The same holds for
// StopSfx.
void CarController::StopAnimation() {
    ShowSmoke(false);
    ShowSkids(false);
}

// --- Sound ---

void CarController::StartSfx() {
    if (_engineSfxController)
        _engineSfxController->Play();
}

void CarController::StopSfx() {
    if (_engineSfxController)
        _engineSfxController->Stop();
    if (_tireSfxController)
        _tireSfxController->Stop();
}

void CarController::UpdateSfx() {
    // At 12.5 units per second the pitch is 0.5 above its initial value. The body exists here
    // because this object is the resolver only under local control.
    if (_engineSfxController)
        _engineSfxController->SetPitch(
            _initialCarEngineSoundPitch + Length(_carRigidbody->Velocity()) / SpeedOfPitch);
    if (!_tireSfxController)
        return;
    const float speed = std::abs(_carSpeed);
    const bool isSquealing = _isDrifting || (_isTractionLocked && speed > MarkingSpeed);
    if (isSquealing) {
        // Avoids starting a sound again that already plays.
        if (!_tireSfxController->IsPlaying())
            _tireSfxController->Play();
    } else if (!_isTractionLocked || speed < MarkingSpeed) {
        _tireSfxController->Stop();
    }
}

}

/*
 * Drives a car by physics while the local player controls it and shows the result as animation and
 * sound. Each frame stores the input in fields. Each physics step turns these into torque on the
 * body and a push on the ball, after storing the velocity in the car's own space, which animation
 * and sound read. The bodies and the hinge that the physics step needs exist only between
 * StartDriving and StopDriving. For a remote car, OnStarted builds an animator and a sound
 * resolver that work from the RemoteInterpolator instead.
 */
#include "things/vehicles/driving/SphereVehicleController.h"

#include "engine/core/Clock.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/Physics.h"
#include "physics/SphereCollider.h"
#include "player/movement/RemoteInterpolator.h"
#include "things/vehicles/driving/Driving.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

// Throttle and handbrake below this value are ignored.
constexpr float InputDeadZone = 0.1f;
// Below this speed, the car only turns while the throttle is pushed.
constexpr float TurningSpeed = 1;
// Below this speed, the car stops unless the throttle is pushed.
constexpr float RestingSpeed = 0.8f;

// Degrees at full steering, for the car of the local player; the animator of a remote car gets
// maxSteeringAngle.
constexpr float SteeringAngle = 30;
constexpr float DriftAngle = 45;
// How far the nose rises at top speed, in degrees.
constexpr float Lift = 5;

}

void SphereVehicleController::OnStarted() {
    _inputActions = Ref(&ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions());
    _radius = _rb->Get<SphereCollider>()->Radius();
    // PushBall requests an angular velocity of MaxSpeed / _radius, which is high for a small ball.
    if (movementMode == MovementMode::AngularVelocity)
        Physics::SetHighestTurningSpeed(100);
    const auto motion = Get<MovementController::RemoteInterpolator>();
    _remoteCarAnimator = std::make_unique<RemoteCarAnimator>(
        RemoteCarAnimator::Parts{FrontWheels[0], FrontWheels[1], RearWheels[0], RearWheels[1],
            _smokeParticleSystems, _skidTrailRenderers},
        *motion, *motion, static_cast<float>(maxSteeringAngle), Transform(), _wheelRadius);
    _remoteCarSfxResolver = std::make_unique<RemoteCarSfxResolver>(*motion, _engineSfxController,
        _tireSfxController, Transform(), ServiceLocator::Get<Audio::AudioPlaybackLimiter>());
}

// --- Start and end of driving ---

void SphereVehicleController::StartDriving() {
    _body = _carBody->Add<Rigidbody>();
    // Strong damping ends a turn soon after the steering is released, since no counter torque is
    // applied.
    _body->SetAngularDamping(40);
    // Forces can turn the body only about y, as Steer does; AlignTo sets pitch and roll.
    _body->SetFrozenRotation({.X = true, .Z = true});
    _body->SetDetection(CollisionDetection::Continuous);
    _ball = _rb->Add<Rigidbody>();
    _ball->SetAngularDamping(2);
    _ball->SetDetection(CollisionDetection::Continuous);
    _hinge = _rb->Add<HingeJoint>();
    // The hinge ties the body to the ball, so a push on the ball alone moves the whole car. It
    // needs both bodies, so it is made last.
    _hinge->_connectedBody = _body;
    // RemoteCarAnimator leaves the skid marks disabled.
    for (const Handle<TrailRenderer>& trail : _skidTrailRenderers)
        trail->SetEnabled(true);
}

// The parts are destroyed at once, not at the end of the frame: the next driver may get new ones in this very
// frame.
void SphereVehicleController::StopDriving() {
    // The hinge refers to both bodies, so it goes first.
    DestroyNow(*_hinge);
    DestroyNow(*_ball);
    DestroyNow(*_body);
}

void SphereVehicleController::PlayHorn(const InputActionContext&) {
    _buzzer->PlaySound();
}

// --- Driving ---

void SphereVehicleController::OnFrame() {
    if (Current() == State::NotControlled)
        return;
    KeepOutOfOcean(Transform());
    // Physics steps do not run in time with frames, so the input is kept in fields for them and
    // for the animation.
    _horizontalInput = _inputActions->VehicleControls().Horizontal().Value();
    _verticalInput = _inputActions->VehicleControls().Vertical().Value();
    _carAnimator->UpdateAnimation();
    _sfxResolver->UpdateSfx();
}

bool SphereVehicleController::grounded() {
    const float radius = _radius * Transform().LocalScale().y;
    // The ray reaches 0.2 below the ball: with a scaled radius of 1, it is 1.2 long from the
    // center. The wider sphere starts one radius higher, because at the center it would already be
    // in the ground.
    const float length = radius + 0.2f;
    const Vector3 center = _ball->RealPosition();
    const CastFilter filter{.Layers = drivableSurface};
    const auto hit = GroundCheck == groundCheck::rayCast
                         ? Physics::Raycast({center, -Axis::Up}, length, filter)
                         : Physics::SphereCast({center + Axis::Up * radius, -Transform().Up()}, radius + 0.1f,
                               length, filter);
    // A miss resets _hit, so its normal may be used only after grounded() has returned true.
    _hit = hit.value_or(RaycastHit());
    return hit.has_value();
}

void SphereVehicleController::OnPhysicsStep() {
    if (Current() != State::LocalControlled)
        return;
    // In the car's space, x is the sideways speed and z the forward speed, negative in reverse.
    // This comes first because the friction, the steering and Speed() depend on it.
    _carVelocity = Inverse(_body->RealRotation()) * _body->Velocity();
    // Sliding at 20 to either side reads the curve at 0.2. At exactly 0 the last friction stays.
    if (_carVelocity.x != 0)
        frictionMaterial->_friction = frictionCurve.Evaluate(std::abs(_carVelocity.x / 100));
    if (grounded())
        DriveOnGround();
    else
        Fly();
}

void SphereVehicleController::DriveOnGround() {
    // MaxSpeed must be above 0. A speed of 10 with a MaxSpeed of 40 reads the curve at 0.25.
    float turnFactor = turnCurve.Evaluate(Speed() / MaxSpeed);
    const bool isBraked = HandBrake() > InputDeadZone;
    if (kartLike && isBraked)
        turnFactor *= driftMultiplier;
    // The sign follows the real motion and not the throttle: a car that still rolls forward while
    // the player reverses keeps steering as before.
    if (std::abs(_verticalInput) > InputDeadZone || std::abs(_carVelocity.z) > TurningSpeed)
        Steer(_carVelocity.z < 0 ? -1.0f : 1.0f, turnFactor);
    // A car that rolls out comes to rest even on a slope.
    const bool isAtRest = std::abs(_verticalInput) <= InputDeadZone && Speed() < RestingSpeed;
    // Freezing x stops the ball from rolling. The value is set anew in each step, so the lock ends
    // as soon as its cause does.
    _ball->SetFrozenRotation({.X = isAtRest || (isBraked && !kartLike)});
    // A kart is still pushed while it drifts; another car is not, because the handbrake locks its
    // ball.
    if (std::abs(_verticalInput) > InputDeadZone && (kartLike || !isBraked))
        PushBall();
    // The force acts along the car's own down direction, so on a slope it presses into the ground
    // instead of pulling downhill.
    _ball->AddForce(-Transform().Up() * downforce * _ball->Mass());
    AlignTo(_hit.Normal, 0.12f);
}

void SphereVehicleController::Steer(float sign, float turnFactor) const {
    _body->AddTorque(Axis::Up * (_horizontalInput * sign * turn * 100 * turnFactor));
}

void SphereVehicleController::PushBall() const {
    const float seconds = Clock::StepLength();
    const Quaternion rotation = _body->RealRotation();
    if (movementMode == MovementMode::Velocity) {
        const Vector3 wanted = rotation * Axis::Forward * (_verticalInput * MaxSpeed);
        // Each step covers a part of the difference: accelaration 10 and a step of 0.02 give 2
        // percent. The whole vector is blended, so sideways speed fades too. Clamp01 prevents
        // overshooting.
        _ball->SetVelocity(Lerp(_ball->Velocity(), wanted, Clamp01(accelaration / 10 * seconds)));
    } else {
        // Rolling forward is a turn about the right axis at speed / radius: 30 with a radius of
        // 0.5 needs 60.
        const Vector3 wanted = rotation * Axis::Right * (_verticalInput * MaxSpeed / _radius);
        _ball->SetAngularVelocity(Lerp(_ball->AngularVelocity(), wanted, Clamp01(accelaration * seconds)));
    }
}

void SphereVehicleController::Fly() {
    if (AirControl)
        Steer(1, turnCurve.Evaluate(Speed() / MaxSpeed));
    AlignTo(Axis::Up, 0.02f);
    const Vector3 velocity = _ball->Velocity();
    // Gravity counts twice, as the distance and in the blend: 7 with a step of 0.02 adds 7 * 0.14
    // = 0.98 downwards per step.
    _ball->SetVelocity(Lerp(velocity, velocity - Axis::Up * gravity, Clamp01(Clock::StepLength() * gravity)));
}

void SphereVehicleController::AlignTo(const Vector3& up, float part) const {
    const Quaternion rotation = _body->RealRotation();
    // FromTo is the shortest turn between the two up directions, so the heading is largely kept.
    // With a part of 0.12, a tilt of 10 degrees shrinks to 8.8 in one step.
    _body->TurnTo(Slerp(rotation, FromTo(rotation * Axis::Up, up) * rotation, part));
}

// --- Animation ---

void SphereVehicleController::UpdateAnimation() {
    // The frame's length in physics steps, which makes the blending below largely independent of
    // the frame rate: 0.01 with a step of 0.02 gives 0.5. Long frames exceed 1, hence the Clamp01
    // calls.
    const float frames = Clock::FrameDuration() / Clock::StepLength();
    ShowWheels(frames);
    ShowBody(frames);
}

void SphereVehicleController::ShowWheels(float frames) const {
    const Quaternion rolled = _rb->Transform().LocalRotation();
    for (const Handle<Engine::Transform>& wheel : FrontWheels) {
        const Vector3 euler = wheel->LocalEuler();
        const Quaternion steered = FromEuler(euler.x, _horizontalInput * SteeringAngle, euler.z);
        wheel->SetLocalRotation(Slerp(wheel->LocalRotation(), steered, Clamp01(0.7f * frames)));
        // Each front wheel must have a child, which takes over the ball's rolling.
        wheel->Node().Children().front()->Transform().SetLocalRotation(rolled);
    }
    for (const Handle<Engine::Transform>& wheel : RearWheels)
        wheel->SetLocalRotation(rolled);
}

void SphereVehicleController::ShowBody(float frames) const {
    Quaternion leaning;
    // Slower or in reverse, the body goes back to the default rotation. At half of MaxSpeed the
    // nose rises by 2.5 degrees.
    if (_carVelocity.z > TurningSpeed)
        leaning = FromEuler(-Lift * std::min(_carVelocity.z / MaxSpeed, 1.0f), BodyMesh->LocalEuler().y,
            BodyTilt * _horizontalInput);
    BodyMesh->SetLocalRotation(Slerp(BodyMesh->LocalRotation(), leaning, Clamp01(0.4f * frames)));
    if (!kartLike)
        return;
    Quaternion drifting;
    // Half steering turns the pivot by 22.5 degrees, or by -22.5 in reverse.
    if (HandBrake() > InputDeadZone)
        drifting = FromEuler(0, DriftAngle * _horizontalInput * (_carVelocity.z < 0 ? -1.0f : 1.0f), 0);
    Engine::Transform& pivot = BodyMesh->Node().Parent()->Transform();
    pivot.SetLocalRotation(Slerp(pivot.LocalRotation(), drifting, Clamp01(0.1f * frames)));
}

// --- Sound ---

void SphereVehicleController::StartSfx() {
    _engineSfxController->Play();
}

void SphereVehicleController::UpdateSfx() {
    _engineSfxController->SetPitch(Lerp(minPitch, MaxPitch, Clamp01(std::abs(_carVelocity.z) / MaxSpeed)));
    // The ground is checked only for a car that slides. This overwrites _hit, but OnPhysicsStep
    // renews it before using it.
    if (std::abs(_carVelocity.x) <= SlidingSpeed || !grounded())
        _tireSfxController->Stop();
    else if (!_tireSfxController->IsPlaying())
        _tireSfxController->Play();
}

void SphereVehicleController::StopSfx() {
    _engineSfxController->Stop();
    _tireSfxController->Stop();
}

}

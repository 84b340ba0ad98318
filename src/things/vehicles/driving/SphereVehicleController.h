#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/values/Curve.h"
#include "physics/HingeJoint.h"
#include "physics/PhysicsMaterial.h"
#include "things/houses/Buzzer.h"
#include "things/vehicles/driving/ACarController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Drives a car that rides on a ball: the ball is pushed or spun, the body above it is turned by the steering
// and follows the slope of the ground. The tyres' hold to the side comes from a curve, so that each car can
// slide in its own way. While somebody else drives, there is no physics, and the car only looks and sounds
// driven.
class SphereVehicleController final : public ACarController {
public:
    // How it finds the ground.
    enum class groundCheck { rayCast, sphereCaste };

    // What the throttle does to the ball: sets its speed, or spins it so that it drives itself.
    enum class MovementMode { Velocity, AngularVelocity };

    // How far the front wheels of a remote car turn, in degrees.
    int maxSteeringAngle = 27;
    Engine::Handle<House::Buzzer> _buzzer;
    Engine::Handle<Audio::CarSoundEffectsController> _engineSfxController;
    Engine::Handle<Audio::CarSoundEffectsController> _tireSfxController;
    float _wheelRadius = 2;

    MovementMode movementMode = MovementMode::Velocity;
    groundCheck GroundCheck = groundCheck::rayCast;
    // The layers that it drives on. Its own must not be among them.
    Engine::LayerMask drivableSurface{0};
    float MaxSpeed = 0;
    // How fast the ball gets to the speed that the throttle asks for.
    float accelaration = 0;
    float turn = 0;
    // Pulls down in the air beyond the world's own gravity, and presses it to the ground.
    float gravity = 7;
    float downforce = 5;
    bool AirControl = false;
    // With the handbrake a kart drifts; any other car locks its wheels.
    bool kartLike = false;
    // Steers so much more in a drift.
    float driftMultiplier = 1.5f;

    // The vehicle's own object, which gets the body that steers.
    Engine::Handle<Engine::SceneNode> _carBody;
    // The ball below it, with a sphere collider.
    Engine::Handle<Engine::SceneNode> _rb;
    // The ball's friction by a hundredth of the speed to the side, and what is left of the steering by the
    // share of the top speed.
    Engine::Curve frictionCurve;
    Engine::Curve turnCurve;
    Engine::Ref<Engine::PhysicsMaterial> frictionMaterial;

    // What leans. Its parent turns into a drift.
    Engine::Handle<Engine::Transform> BodyMesh;
    // Left and right. In each front wheel the first child rolls, while the wheel itself steers.
    std::array<Engine::Handle<Engine::Transform>, 2> FrontWheels;
    std::array<Engine::Handle<Engine::Transform>, 2> RearWheels;
    // Degrees at full steering.
    float BodyTilt = 0;
    // Of the engine's sound, at rest and at top speed.
    float minPitch = 0;
    float MaxPitch = 0;
    float skidWidth = 0;

    // As it was driven last on this device.
    float Speed() const { return Engine::Length(_carVelocity); }

    // In the car's own directions.
    const Engine::Vector3& CarVelocity() const { return _carVelocity; }

    // Whether there is something to drive on right below. For whoever drives it here.
    bool grounded();

    void AddSmokeParticleSystems(Engine::Handle<Engine::ParticleSystem> system) {
        _smokeParticleSystems.push_back(std::move(system));
    }

    void AddSkidTrailRenderers(Engine::Handle<Engine::TrailRenderer> trail) {
        _skidTrailRenderers.push_back(std::move(trail));
    }

    void StartSfx() override;
    void UpdateSfx() override;
    void StopSfx() override;
    void UpdateAnimation() override;

    void StopAnimation() override {}

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

protected:
    void StartDriving() override;
    void StopDriving() override;
    void PlayHorn(const Engine::InputActionContext& context) override;

private:
    float HandBrake() const { return _inputActions->VehicleControls().HandBreak().Value(); }

    // --- In each step ---

    void DriveOnGround();
    void Steer(float sign, float turnFactor) const;
    void PushBall() const;
    void Fly();
    // Turns the car by a part of the way that brings its roof there.
    void AlignTo(const Engine::Vector3& up, float part) const;

    // --- In each frame ---

    void ShowWheels(float frames) const;
    void ShowBody(float frames) const;

    // Only while it is driven here.
    Engine::Handle<Engine::Rigidbody> _ball;
    Engine::Handle<Engine::Rigidbody> _body;
    Engine::Handle<Engine::HingeJoint> _hinge;

    Engine::RaycastHit _hit;
    Engine::Vector3 _carVelocity{0};
    std::vector<Engine::Handle<Engine::ParticleSystem>> _smokeParticleSystems;
    std::vector<Engine::Handle<Engine::TrailRenderer>> _skidTrailRenderers;
    // The ball's.
    float _radius = 0;
    float _horizontalInput = 0;
    float _verticalInput = 0;
};

}

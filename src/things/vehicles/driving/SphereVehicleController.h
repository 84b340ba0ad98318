#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/values/Curve.h"
#include "physics/HingeJoint.h"
#include "physics/PhysicsMaterial.h"
#include "things/houses/Buzzer.h"
#include "things/vehicles/driving/ACarController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Drives a car that rides on a ball. The throttle pushes or spins the ball; the body above it is turned by
// the steering and follows the slope of the ground. A curve of the sideways friction lets each car slide in
// its own way. While another player drives, the car has no physics, only animation and sound.
class SphereVehicleController final : public ACarController {
public:
    // The cast that looks for the ground.
    enum class groundCheck { rayCast, sphereCaste };

    // Whether the throttle sets the ball's velocity, or spins the ball so that it drives itself.
    enum class MovementMode { Velocity, AngularVelocity };

    // How far the front wheels of a remote car turn, in degrees.
    int maxSteeringAngle = 27;
    Engine::Handle<House::Buzzer> _buzzer;
    Engine::Handle<Audio::CarSoundEffectsController> _engineSfxController;
    Engine::Handle<Audio::CarSoundEffectsController> _tireSfxController;
    float _wheelRadius = 2;

    MovementMode movementMode = MovementMode::Velocity;
    groundCheck GroundCheck = groundCheck::rayCast;
    // The layers of the ground. The car's own layer must not be among them.
    Engine::LayerMask drivableSurface{0};
    float MaxSpeed = 0;
    // How fast the ball reaches the speed that the throttle requests.
    float accelaration = 0;
    float turn = 0;
    // The additional gravity in the air.
    float gravity = 7;
    // The acceleration that presses the car to the ground.
    float downforce = 5;
    bool AirControl = false;
    // Whether the handbrake makes the car drift. Otherwise it locks the wheels.
    bool kartLike = false;
    // Factor of the steering in a drift.
    float driftMultiplier = 1.5f;

    // The vehicle's own object, which gets the rigid body that is steered.
    Engine::Handle<Engine::SceneNode> _carBody;
    // The ball below the body, with a SphereCollider.
    Engine::Handle<Engine::SceneNode> _rb;
    // The ball's friction over the sideways speed divided by 100.
    Engine::Curve frictionCurve;
    // The factor of the steering over the speed divided by MaxSpeed.
    Engine::Curve turnCurve;
    Engine::Ref<Engine::PhysicsMaterial> frictionMaterial;

    // The mesh that leans in curves. Its parent turns in a drift.
    Engine::Handle<Engine::Transform> BodyMesh;
    // Left and right. A front wheel itself steers while its first child rolls.
    std::array<Engine::Handle<Engine::Transform>, 2> FrontWheels;
    std::array<Engine::Handle<Engine::Transform>, 2> RearWheels;
    // How far the body leans at full steering, in degrees.
    float BodyTilt = 0;
    // Pitch of the engine's sound at rest and at top speed.
    float minPitch = 0;
    float MaxPitch = 0;
    float skidWidth = 0;

    // The speed when the local player last drove the car.
    float Speed() const { return Engine::Length(_carVelocity); }

    // The velocity when the local player last drove the car, in the car's own space.
    const Engine::Vector3& CarVelocity() const { return _carVelocity; }

    // Whether the car touches the ground. Valid only while the local player drives.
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

    // --- In each physics step ---

    void DriveOnGround();
    void Steer(float sign, float turnFactor) const;
    void PushBall() const;
    void Fly();
    // Turns the car by this part of the way to the given up direction.
    void AlignTo(const Engine::Vector3& up, float part) const;

    // --- In each frame ---

    void ShowWheels(float frames) const;
    void ShowBody(float frames) const;

    // The bodies and their joint exist only while the local player drives.
    Engine::Handle<Engine::Rigidbody> _ball;
    Engine::Handle<Engine::Rigidbody> _body;
    Engine::Handle<Engine::HingeJoint> _hinge;

    Engine::RaycastHit _hit;
    Engine::Vector3 _carVelocity{0};
    std::vector<Engine::Handle<Engine::ParticleSystem>> _smokeParticleSystems;
    std::vector<Engine::Handle<Engine::TrailRenderer>> _skidTrailRenderers;
    // The radius of the ball's collider.
    float _radius = 0;
    float _horizontalInput = 0;
    float _verticalInput = 0;
};

}

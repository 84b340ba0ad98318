#pragma once

#include "physics/Wheel.h"
#include "things/houses/Buzzer.h"
#include "things/vehicles/driving/ACarController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Drives a car on four wheels with springs. It reads no pedals itself: whoever drives it calls its
// operations, in each frame in which they are meant. While somebody else drives, there is no physics, and the
// car only looks and sounds driven.
class CarController final : public ACarController {
public:
    // In kilogrammes, with everything.
    static constexpr float Mass = 950;
    static constexpr float SFX_UPDATE_TICK = 0.1f;
    static constexpr float TORQUE_MULTIPLIER = 55;
    static constexpr float BRAKE_TORQUE_MULTIPLIER = 2;
    static constexpr float SIDE_VELOCITY_DRIFT_PARTICLES_LIMIT = 2.75f;

    // In kilometres an hour; faster, there is no more torque.
    int maxSpeed = 90;
    int maxReverseSpeed = 45;
    int accelerationMultiplier = 2;
    // In degrees.
    int maxSteeringAngle = 27;
    // How fast the steering moves, and how much of the way the wheels follow at each call.
    float steeringSpeed = 0.5f;
    int brakeForce = 350;
    int decelerationMultiplier = 2;
    // How much more the tyres slip with the handbrake.
    int handbrakeDriftMultiplier = 5;
    Engine::Vector3 bodyMassCenter{0};

    Engine::Handle<Engine::Transform> frontLeftMesh;
    Engine::Handle<Engine::Wheel> frontLeftCollider;
    Engine::Handle<Engine::Transform> frontRightMesh;
    Engine::Handle<Engine::Wheel> frontRightCollider;
    Engine::Handle<Engine::Transform> rearLeftMesh;
    Engine::Handle<Engine::Wheel> rearLeftCollider;
    Engine::Handle<Engine::Transform> rearRightMesh;
    Engine::Handle<Engine::Wheel> rearRightCollider;
    // What the wheels hang from: active only while the car is driven here.
    Engine::Handle<Engine::SceneNode> _wheelsGroup;
    // These four may be none.
    Engine::Handle<Engine::ParticleSystem> RLWParticleSystem;
    Engine::Handle<Engine::ParticleSystem> RRWParticleSystem;
    Engine::Handle<Engine::TrailRenderer> RLWTireSkid;
    Engine::Handle<Engine::TrailRenderer> RRWTireSkid;
    // May be none, for a car without a sound.
    Engine::Handle<Audio::CarSoundEffectsController> _engineSfxController;
    Engine::Handle<Audio::CarSoundEffectsController> _tireSfxController;
    Engine::Handle<House::Buzzer> _horn;

    // --- Driving ---

    void TurnLeft() { Turn(-1); }

    void TurnRight() { Turn(1); }

    // Brings the wheels back to straight ahead.
    void ResetSteeringAngle();

    // Drive, or brake as long as the car rolls the other way.
    void GoForward();
    void GoReverse();
    void ThrottleOff();
    // Lets it roll on and slow down: once, or again and again until it stands or is called off.
    void DecelerateCar();
    void StartDecelerating();
    void StopDecelerating();
    void Brakes();
    void Handbrake();
    // The tyres get their hold back, by and by.
    void RecoverTraction();
    // Shows smoke and skid marks as the car slides.
    void DriftCarPS();

    float CarSpeed() const { return _carSpeed; }

    // From -1, left, to 1.
    float SteeringAxis() const { return _steeringAxis; }

    void StartSfx() override;
    void UpdateSfx() override;
    void StopSfx() override;
    void UpdateAnimation() override;
    void StopAnimation() override;

    void OnStarted() override;
    void OnFrame() override;

protected:
    void StartDriving() override;
    void StopDriving() override;
    void PlayHorn(const Engine::InputActionContext& context) override;

private:
    // A wheel whose hold changes.
    struct Tire {
        Engine::Handle<Engine::Wheel> Wheel;
        // As it was authored.
        float ExtremumSlip = 0;
    };

    void Turn(float side);
    void SteerWheels() const;
    void SetMotorTorque(float torque) const;
    // Pushes all wheels, or lets them run if the car is fast enough.
    void Accelerate(bool isFastEnough);
    void UpdateDrift();
    void SetSlip(float factor) const;

    void CancelRecovery() { _recovery.Stop(); }

    Engine::Routine DecelerateAgainAndAgain();
    Engine::Routine RecoverSoon();
    void ShowSkids(bool areShown) const;
    void ShowSmoke(bool isShown) const;

    // Real time.
    double _sfxLastUpdatedTime = 0;
    float _initialCarEngineSoundPitch = 1;
    float _carSpeed = 0;
    bool _isDrifting = false;
    bool _isTractionLocked = false;
    // Only while it is driven here.
    Engine::Handle<Engine::Rigidbody> _carRigidbody;
    float _steeringAxis = 0;
    float _throttleAxis = 0;
    float _driftingAxis = 0;
    // The car's speed in its own directions.
    float _localVelocityZ = 0;
    float _localVelocityX = 0;
    std::array<Tire, 4> _tires;
    Engine::RoutineHandle _deceleration;
    Engine::RoutineHandle _recovery;
};

}

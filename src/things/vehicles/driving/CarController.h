#pragma once

#include "physics/Wheel.h"
#include "things/houses/Buzzer.h"
#include "things/vehicles/driving/ACarController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Drives a car on four wheels with springs. It reads no throttle or steering input itself: the caller calls
// the driving functions in each frame in which they apply. While another player drives, the car has no
// physics, only animation and sound.
class CarController final : public ACarController {
public:
    // The total mass in kilogrammes.
    static constexpr float Mass = 950;
    static constexpr float SFX_UPDATE_TICK = 0.1f;
    static constexpr float TORQUE_MULTIPLIER = 55;
    static constexpr float BRAKE_TORQUE_MULTIPLIER = 2;
    static constexpr float SIDE_VELOCITY_DRIFT_PARTICLES_LIMIT = 2.75f;

    // In kilometres per hour. From this speed on, the motor gives no torque.
    int maxSpeed = 90;
    int maxReverseSpeed = 45;
    int accelerationMultiplier = 2;
    // In degrees.
    int maxSteeringAngle = 27;
    // The speed of the steering, and the share of the remaining angle that the wheels turn at each call.
    float steeringSpeed = 0.5f;
    int brakeForce = 350;
    int decelerationMultiplier = 2;
    // Factor of the tyres' slip while the handbrake is pulled.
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
    // The parent of the wheel colliders. Active only while the local player drives.
    Engine::Handle<Engine::SceneNode> _wheelsGroup;
    Engine::Handle<Engine::ParticleSystem> RLWParticleSystem; // may be none
    Engine::Handle<Engine::ParticleSystem> RRWParticleSystem; // may be none
    Engine::Handle<Engine::TrailRenderer> RLWTireSkid;        // may be none
    Engine::Handle<Engine::TrailRenderer> RRWTireSkid;        // may be none
    // None for a car without a sound.
    Engine::Handle<Audio::CarSoundEffectsController> _engineSfxController;
    Engine::Handle<Audio::CarSoundEffectsController> _tireSfxController;
    Engine::Handle<House::Buzzer> _horn;

    // --- Driving ---

    void TurnLeft() { Turn(-1); }

    void TurnRight() { Turn(1); }

    // Turns the wheels back towards straight ahead.
    void ResetSteeringAngle();

    // Accelerates forwards, or brakes while the car still rolls backwards.
    void GoForward();
    // Accelerates backwards, or brakes while the car still rolls forwards.
    void GoReverse();
    void ThrottleOff();
    // Slows down the rolling car by one step.
    void DecelerateCar();
    // Slows down the rolling car repeatedly, until it stands or StopDecelerating is called.
    void StartDecelerating();
    void StopDecelerating();
    void Brakes();
    void Handbrake();
    // Gives the tyres their grip back gradually.
    void RecoverTraction();
    // Shows smoke and skid marks if the car slides.
    void DriftCarPS();

    // In kilometres per hour.
    float CarSpeed() const { return _carSpeed; }

    // From -1, fully left, to 1, fully right.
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
    // A wheel whose sideways friction changes.
    struct Tire {
        Engine::Handle<Engine::Wheel> Wheel;
        // The authored value.
        float ExtremumSlip = 0;
    };

    void Turn(float side);
    void SteerWheels() const;
    void SetMotorTorque(float torque) const;
    // Drives all wheels, or lets them roll if the car is fast enough.
    void Accelerate(bool isFastEnough);
    void UpdateDrift();
    void SetSlip(float factor) const;

    void CancelRecovery() { _recovery.Stop(); }

    Engine::Routine DecelerateRepeatedly();
    Engine::Routine RecoverInNextFrame();
    void ShowSkids(bool areShown) const;
    void ShowSmoke(bool isShown) const;

    // Clock::RealTime() of the last update of the sounds.
    double _sfxLastUpdatedTime = 0;
    float _initialCarEngineSoundPitch = 1;
    float _carSpeed = 0;
    bool _isDrifting = false;
    bool _isTractionLocked = false;
    // Exists only while the local player drives.
    Engine::Handle<Engine::Rigidbody> _carRigidbody;
    float _steeringAxis = 0;
    float _throttleAxis = 0;
    float _driftingAxis = 0;
    // The car's velocity in its own space.
    float _localVelocityZ = 0;
    float _localVelocityX = 0;
    std::array<Tire, 4> _tires;
    Engine::RoutineHandle _deceleration;
    Engine::RoutineHandle _recovery;
};

}

#pragma once

#include "avatar/IVelocityProvider.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/TrailRenderer.h"
#include "player/movement/IAngularVelocityProvider.h"
#include "things/vehicles/driving/ICarAnimator.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Animates a car that another player drives. All it knows of the car is how it moves.
class RemoteCarAnimator final : public ICarAnimator {
public:
    struct Parts {
        Engine::Handle<Engine::Transform> FrontLeftMesh;
        Engine::Handle<Engine::Transform> FrontRightMesh;
        Engine::Handle<Engine::Transform> RearLeftMesh;
        Engine::Handle<Engine::Transform> RearRightMesh;
        std::vector<Engine::Handle<Engine::ParticleSystem>> Smokes;
        std::vector<Engine::Handle<Engine::TrailRenderer>> Skids;
    };

    // The providers must outlive this object. The largest steering angle is in degrees.
    RemoteCarAnimator(Parts parts, const MovementController::IAngularVelocityProvider& angularVelocity,
        const Animation::IVelocityProvider& velocity, float maxSteering, const Engine::Transform& vehicle,
        float wheelRadius);

    void UpdateAnimation() override;
    void StopAnimation() override;

private:
    enum class State { TurningLeft, TurningRight, Neutral };

    void RollWheels(float speed, bool isForward);
    void ShowSlide(float speed, float sideSlip);
    void SetSmoking(bool isSmoking) const;
    void ShowSkids(bool areShown) const;

    const Parts _parts;
    const MovementController::IAngularVelocityProvider& _angularVelocityProvider;
    const Animation::IVelocityProvider& _velocityProvider;
    const float _maxSteering;
    const Engine::Transform& _transform;
    const float _wheelRadius;
    // How far the wheels have rolled, in degrees.
    float _currentEulerXAngle = 0;
    State _state = State::Neutral;
};

}

#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Interfaces {

// How a character gets ahead: changes its velocity in each step of its motor.
class IHorizontalMovement : public Engine::IDisposable {
public:
    // The input is a direction in the world, up to 1 long.
    virtual void GetHorizontalVelocity(
        Engine::Vector3& velocity, const Engine::Vector3& moveInputVector, float deltaTime) = 0;

    virtual void ApplyIntensityModifiers() = 0;
    virtual void RemoveIntensityModifiers() = 0;
};

}

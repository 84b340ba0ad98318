#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Interfaces {

// Computes the horizontal part of a character's velocity in each step of its motor.
class IHorizontalMovement : public Engine::IDisposable {
public:
    // The input is a direction in world space, with a length of at most 1.
    virtual void GetHorizontalVelocity(
        Engine::Vector3& velocity, const Engine::Vector3& moveInputVector, float deltaTime) = 0;

    virtual void ApplyIntensityModifiers() = 0;
    virtual void RemoveIntensityModifiers() = 0;
};

}

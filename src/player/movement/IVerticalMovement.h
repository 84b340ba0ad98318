#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Interfaces {

// How a character falls and jumps: changes its velocity in each step of its motor, after the horizontal
// movement.
class IVerticalMovement : public Engine::IDisposable {
public:
    virtual void GetVerticalVelocity(
        Engine::Vector3& velocity, const Engine::Vector3& moveInputVector, float deltaTime) = 0;

    // The motor has moved.
    virtual void AfterCharacterUpdate(float deltaTime) = 0;

    virtual void ApplyIntensityModifiers() = 0;
    virtual void RemoveIntensityModifiers() = 0;
};

}

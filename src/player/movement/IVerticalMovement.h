#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Interfaces {

// Computes falling and jumping of a character in each step of its motor, after the horizontal movement.
class IVerticalMovement : public Engine::IDisposable {
public:
    virtual void GetVerticalVelocity(
        Engine::Vector3& velocity, const Engine::Vector3& moveInputVector, float deltaTime) = 0;

    // Called after the motor has moved the character.
    virtual void AfterCharacterUpdate(float deltaTime) = 0;

    virtual void ApplyIntensityModifiers() = 0;
    virtual void RemoveIntensityModifiers() = 0;
};

}

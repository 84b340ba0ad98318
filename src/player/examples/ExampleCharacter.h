#pragma once

#include "physics/CharacterMotor.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

// A simple character that runs and jumps, for trying out motors, levels and controls.
class ExampleCharacter final : public Engine::Component, public Engine::IMotorController {
public:
    using Needs = Engine::CharacterMotor;

    struct Inputs {
        float MoveAxisForward = 0;
        float MoveAxisRight = 0;
        // Defines the forward direction.
        Engine::Quaternion CameraRotation;
    };

    float _speed = 5;
    float _jumpSpeed = 7;
    // How quickly the velocity adapts to the input. Higher values are faster.
    float _sharpness = 10;
    Engine::Vector3 _gravity{0, -20, 0};

    void SetInputs(const Inputs& inputs);

    // Jumps in the next physics step if the character stands on the ground then.
    void Jump() { _isJumpRequested = true; }

    void OnCreated() override;
    void UpdateRotation(Engine::Quaternion& rotation, float deltaTime) override;
    void UpdateVelocity(Engine::Vector3& velocity, float deltaTime) override;

private:
    Engine::Handle<Engine::CharacterMotor> _motor;
    // The direction of movement, with a length of at most 1.
    Engine::Vector3 _direction;
    bool _isJumpRequested = false;
};

}

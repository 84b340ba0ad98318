#pragma once

#include "physics/CharacterMotor.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

// A character that only runs and jumps, to try a motor, a way or a control on.
class ExampleCharacter final : public Engine::Component, public Engine::IMotorController {
public:
    using Needs = Engine::CharacterMotor;

    struct Inputs {
        float MoveAxisForward = 0;
        float MoveAxisRight = 0;
        // Forward is where it looks.
        Engine::Quaternion CameraRotation;
    };

    float _speed = 5;
    float _jumpSpeed = 7;
    // How quickly it takes up a new way.
    float _sharpness = 10;
    Engine::Vector3 _gravity{0, -20, 0};

    void SetInputs(const Inputs& inputs);

    // In the next step, if it stands on the ground by then.
    void Jump() { _isJumpWanted = true; }

    void OnCreated() override;
    void UpdateRotation(Engine::Quaternion& rotation, float deltaTime) override;
    void UpdateVelocity(Engine::Vector3& velocity, float deltaTime) override;

private:
    Engine::Handle<Engine::CharacterMotor> _motor;
    // Where to, at most of length 1.
    Engine::Vector3 _way;
    bool _isJumpWanted = false;
};

}

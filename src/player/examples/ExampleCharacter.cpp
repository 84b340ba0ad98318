#include "player/examples/ExampleCharacter.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

using namespace Engine;

void ExampleCharacter::OnCreated() {
    _motor = Get<CharacterMotor>();
    _motor->SetController(*this);
}

void ExampleCharacter::SetInputs(const Inputs& inputs) {
    const Vector3 ahead = ProjectOnPlane(inputs.CameraRotation * Axis::Forward, Axis::Up);
    _direction =
        LookRotation(ahead) * ClampLength(Vector3(inputs.MoveAxisRight, 0, inputs.MoveAxisForward), 1);
}

void ExampleCharacter::UpdateRotation(Quaternion& rotation, float deltaTime) {
    if (_direction != Vector3())
        rotation = Slerp(rotation, LookRotation(_direction), 1 - std::exp(-_sharpness * deltaTime));
}

void ExampleCharacter::UpdateVelocity(Vector3& velocity, float deltaTime) {
    const GroundReport& ground = _motor->Ground();
    if (!ground.IsStable) {
        velocity += _gravity * deltaTime;
    } else {
        const Vector3 wanted =
            _motor->AlongSurface(_direction, ground.Normal) * (Length(_direction) * _speed);
        velocity = Lerp(velocity, wanted, 1 - std::exp(-_sharpness * deltaTime));
    }
    if (std::exchange(_isJumpRequested, false) && ground.IsStable) {
        _motor->SkipGroundSnapping();
        velocity += Axis::Up * (_jumpSpeed - velocity.y);
    }
}

}

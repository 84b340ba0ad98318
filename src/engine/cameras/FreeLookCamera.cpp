#include "engine/cameras/FreeLookCamera.h"

namespace Engine {

void FreeLookCamera::DropFormerState() {
    VirtualCamera::DropFormerState();
    _targetHeading = _follow ? _follow->Euler().y : 0;
}

void FreeLookCamera::HandleInput(float seconds) {
    if (!_turnAction || !_turnAction->ActiveControl())
        return;
    // A movement is a distance, a stick gives a speed.
    const bool isMovement = _turnAction->ActiveControl()->IsMovement();
    const Vector2 turn = _turnAction->Vector() * (isMovement ? _turnByMovement : _turnPerSecond * seconds);
    SetHeading(_heading + turn.x);
    // To look up, the camera goes down.
    SetHeight(_height - turn.y);
}

void FreeLookCamera::UpdatePlacement(float seconds) {
    if (!_follow)
        return;
    // A quadratic curve through the three orbits and their targets.
    const float middle = 4 * _height * (1 - _height);
    const float bottom = 2 * (_height - 0.5f) * (_height - 1);
    const float top = 2 * _height * (_height - 0.5f);
    const auto between = [&](const auto& of) {
        return of(_bottom) * bottom + of(_middle) * middle + of(_top) * top;
    };
    const Vector3 offset(0, between([](const Orbit& orbit) { return orbit.Height; }),
        -between([](const Orbit& orbit) { return orbit.Radius; }));
    const Vector3 target = between(
        [this](const Orbit& orbit) { return orbit.Target ? orbit.Target->Position() : _follow->Position(); });
    const Vector3 followed =
        _followed.Follow(_follow->Position() + _follow->Rotation() * _followOffset, _followLag, seconds);
    LookFrom(followed + AngleAxis(_targetHeading + _heading, Axis::Up) * offset, target, seconds);
}

}

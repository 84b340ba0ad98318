#include "physics/CharacterMotor.h"

#include "engine/core/Clock.h"
#include "physics/MotorMove.h"

namespace Engine {

CharacterMotor::CharacterMotor()
    : _move(std::make_unique<Detail::MotorMove>(*this)) {}

CharacterMotor::~CharacterMotor() = default;

void CharacterMotor::OnDisabled() {
    Mover::OnDisabled();
    _velocity = Vector3(0);
    _ground = {};
}

void CharacterMotor::SkipGroundSnapping(float seconds) {
    _snappingPause = seconds;
}

Vector3 CharacterMotor::AlongSurface(const Vector3& direction, const Vector3& normal) const {
    return Normalized(Cross(normal, Cross(direction, Up())));
}

void CharacterMotor::OnMotorStep() {
    // A pause of ground snapping with fewer seconds left than this is over: the rest is a rounding error.
    constexpr float NoTime = 1e-4f;
    static IMotorController noController;
    const Ref<IMotorController> held = _controller.Hold();
    IMotorController& controller = held ? *held : noController;
    const float seconds = Clock::FrameDuration();

    controller.BeforeCharacterUpdate(seconds);
    const Vector3 up = Up();
    const Vector3 start = RealPosition();
    // The object has been moved by other means than this motor.
    if (std::abs(Dot(start, up) - _lastHeight) > 1e-3f)
        _stepLag = 0;
    _move->Begin(start + up * _stepLag, RealRotation(), 2 * _highestStep, controller);
    _move->ResolveOverlaps();
    const float height = Dot(_move->Position(), up);
    const bool wasStable = std::exchange(_ground, {}).IsStable;
    if (_snappingPause < NoTime)
        _ground = _move->FindGround(wasStable ? _highestStep : 0);
    if (_ground.IsStable && !wasStable)
        _velocity = ProjectOnPlane(_velocity, up);
    controller.PostGroundingUpdate(seconds);

    Quaternion rotation = RealRotation();
    controller.UpdateRotation(rotation, seconds);
    controller.UpdateVelocity(_velocity, seconds);
    if (!IsOn())
        return;
    _move->Begin(_move->Position(), rotation, 2 * _highestStep + Length(_velocity) * seconds, controller);
    const bool maySnap = _snappingPause < NoTime;
    if (_ground.IsStable && maySnap) {
        _move->Walk(_ground.Normal, _velocity, seconds);
        _stepLag += Dot(_move->Position(), up) - height - Dot(_velocity, up) * seconds;
    } else {
        _move->Fly(maySnap, _velocity, seconds);
    }
    _snappingPause -= seconds;
    SmoothSteps(seconds);
    const Vector3 place = _move->Position() - up * _stepLag;
    _lastHeight = Dot(place, up);
    StepTo(place, rotation);
    controller.AfterCharacterUpdate(seconds);
}

void CharacterMotor::SmoothSteps(float seconds) {
    // The character follows the height of steps with this delay in seconds, so that stairs don't shake it.
    constexpr float Delay = 0.04f;
    // The character lags behind its computed height by at most this distance, in units.
    constexpr float LongestLag = 0.1f;
    constexpr float NoLag = 1e-5f;
    _stepLag = std::clamp(_stepLag * std::exp(-seconds / Delay), -LongestLag, LongestLag);
    if (std::abs(_stepLag) < NoLag)
        _stepLag = 0;
}

}

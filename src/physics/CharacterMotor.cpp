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
    _skipsSnappingFor = seconds;
}

Vector3 CharacterMotor::AlongSurface(const Vector3& direction, const Vector3& normal) const {
    return Normalized(Cross(normal, Cross(direction, Up())));
}

void CharacterMotor::OnMotorStep() {
    // Less time than this is left over by rounding.
    constexpr float NoTime = 1e-4f;
    static IMotorController nobody;
    const Ref<IMotorController> held = _controller.Hold();
    IMotorController& controller = held ? *held : nobody;
    const float seconds = Clock::FrameDuration();

    controller.BeforeCharacterUpdate(seconds);
    const Vector3 up = Up();
    const Vector3 start = RealPosition();
    // Somebody has put it elsewhere.
    if (std::abs(Dot(start, up) - _height) > 1e-3f)
        _lag = 0;
    _move->Begin(start + up * _lag, RealRotation(), 2 * _highestStep, controller);
    _move->LeaveOverlaps();
    const float height = Dot(_move->Position(), up);
    const bool wasStable = std::exchange(_ground, {}).IsStable;
    if (_skipsSnappingFor < NoTime)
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
    const bool maySnap = _skipsSnappingFor < NoTime;
    if (_ground.IsStable && maySnap) {
        _move->Walk(_ground.Normal, _velocity, seconds);
        _lag += Dot(_move->Position(), up) - height - Dot(_velocity, up) * seconds;
    } else {
        _move->Fly(maySnap, _velocity, seconds);
    }
    _skipsSnappingFor -= seconds;
    EaseSteps(seconds);
    const Vector3 place = _move->Position() - up * _lag;
    _height = Dot(place, up);
    StepTo(place, rotation);
    controller.AfterCharacterUpdate(seconds);
}

void CharacterMotor::EaseSteps(float seconds) {
    // Stairs would shake the character: it follows their height in this time, though never by more than that
    // behind.
    constexpr float Delay = 0.04f;
    constexpr float LongestLag = 0.1f;
    constexpr float NoLag = 1e-5f;
    _lag = std::clamp(_lag * std::exp(-seconds / Delay), -LongestLag, LongestLag);
    if (std::abs(_lag) < NoLag)
        _lag = 0;
}

}

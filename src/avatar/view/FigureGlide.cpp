#include "avatar/view/FigureGlide.h"

#include "animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Tween.h"
#include "world/slots/BaseSlot.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;

void FigureGlide::OnCreated() {
    _rest = {Transform().LocalPosition(), Transform().LocalRotation()};
}

void FigureGlide::Begin() {
    _start = {Transform().Position(), Transform().Rotation()};
    _heightAboveFloor = _start->Position.y - FloorHeight();
    _waited = _time = 0;
}

float FigureGlide::FloorHeight() const {
    const auto seat = GetInParents<SlotSystem::BaseSlot>();
    return seat && seat->_safeRespawn ? seat->_safeRespawn->Position().y
                                      : Transform().Parent()->ToWorld(_rest.Position).y;
}

bool FigureGlide::IsLeaping() const {
    const Handle<Animator> animator = Get<Animator>();
    const auto pose = animator ? animator->CurrentState() : std::nullopt;
    return pose && pose->Tag == "Leap";
}

bool FigureGlide::IsPoseChanging() const {
    constexpr std::string_view seated = "Interactable";
    const Handle<Animator> animator = Get<Animator>();
    const auto next = animator ? animator->NextState() : std::nullopt;
    return next && (next->Tag == seated || animator->CurrentState()->Tag == seated);
}

void FigureGlide::OnLate() {
    if (!_start)
        return;
    Transform().SetLocalPosition(_rest.Position);
    Transform().SetLocalRotation(_rest.Rotation);
    const Vector3 end = Transform().Position();
    // A running avatar stops first. That takes a number of frames rather than a time, so long frames count
    // only in part.
    constexpr float longestFrame = 1 / 30.0f;
    if (_waited >= LongestWait)
        _time += Clock::FrameDuration();
    else
        _waited = IsPoseChanging() ? LongestWait : _waited + std::min(Clock::FrameDuration(), longestFrame);
    if (_time > Duration) {
        _start.reset();
        return;
    }
    FitStart(end);
    const float progress = _time / Duration;
    Vector3 position = Lerp(_start->Position, end, Ease(Easing::InOutSine, progress));
    // The height changes linearly, like the pose, so that the hips stay level while the knees bend.
    position.y = Lerp(_start->Position.y, end.y, progress);
    Transform().SetPlacement(position, Slerp(_start->Rotation, Transform().Rotation(), progress));
}

void FigureGlide::FitStart(const Vector3& end) {
    constexpr float fallingSpeed = 8;
    Vector3& start = _start->Position;
    const float height = FloorHeight() + _heightAboveFloor;
    const Vector3 way = (end - start) * Vector3(1, 0, 1);
    // Whoever is called away from a seat, as by a lift, gets up beside it first and is moved a frame later.
    if (Length(way) > LongestWay || std::abs(start.y - height) > HighestLeap) {
        // A jump ends one step before the seat, or the figure would stand on it until it sits down.
        start += way - Normalized(way);
        start.y = height;
    } else if (_time == 0 && IsLeaping()) {
        // The figure lands before it sits down.
        start.y = MoveTowards(start.y, height, fallingSpeed * Clock::FrameDuration());
    }
}

}

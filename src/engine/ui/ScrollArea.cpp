#include "engine/ui/ScrollArea.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/ui/UiLoop.h"

namespace Engine {

namespace {

// Distances below this count as zero, in units.
constexpr float SmallestDistance = 0.001f;
// Speeds below this count as zero, in units per second.
constexpr float SmallestSpeed = 1;
// How long content that was pulled beyond its edges takes to come back, in seconds.
constexpr float ReturnTime = 0.1f;
// The part of the speed that is left after a second of gliding.
constexpr float Deceleration = 0.135f;
// How far one step of the wheel goes, in units: about three rows of a usual list.
constexpr float WheelStep = 240;

// Rubber band: how far content moves if it is pulled beyond its edge by `overshoot`. Never reaches the
// window's length.
float Stretch(float overshoot, float window) {
    if (window <= 0)
        return 0;
    return std::copysign((1 - 1 / (std::abs(overshoot) * 0.55f / window + 1)) * window, overshoot);
}

// Moves a value towards its target like a damped spring, which takes about `duration` seconds.
float Spring(float current, float target, float& speed, float duration, float seconds) {
    const float stiffness = 2 / std::max(duration, 0.0001f);
    const float x = stiffness * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float way = current - target;
    const float push = (speed + stiffness * way) * seconds;
    speed = (speed - stiffness * push) * decay;
    const float next = target + (way + push) * decay;
    // The value must not swing beyond its target.
    if ((target > current) == (next > target)) {
        speed = 0;
        return target;
    }
    return next;
}

}

Rect ScrollArea::ContentArea() const {
    if (!_content)
        return {};
    const Matrix4 toWindow = glm::inverse(Rectangle().WorldMatrix()) * _content->WorldMatrix();
    const Vector2 a(TransformPoint(toWindow, {_content->Area().Min(), 0}));
    const Vector2 b(TransformPoint(toWindow, {_content->Area().Max(), 0}));
    Rect area = Rect::Between(glm::min(a, b), glm::max(a, b));
    // Content that is smaller than the window is treated as if it filled the window, with its pivot at the
    // same fraction.
    const Vector2 spare = glm::max(Rectangle().Size() - area.Size(), Vector2(0));
    return {area.X - spare.x * _content->Pivot().x, area.Y - spare.y * _content->Pivot().y,
        area.Width + spare.x, area.Height + spare.y};
}

Vector2 ScrollArea::Overshoot(const Vector2& moved) const {
    const Rect content = ContentArea();
    const Rect& window = Rectangle().Area();
    const Vector2 below = window.Min() - content.Min() - moved;
    const Vector2 above = window.Max() - content.Max() - moved;
    Vector2 way;
    if (_scrolls[0])
        way.x = below.x < -SmallestDistance ? below.x : above.x > SmallestDistance ? above.x : 0;
    if (_scrolls[1])
        way.y = above.y > SmallestDistance ? above.y : below.y < -SmallestDistance ? below.y : 0;
    return way;
}

void ScrollArea::MoveTo(Vector2 position) {
    const Vector2& present = _content->AnchoredPosition();
    if (!_scrolls[0])
        position.x = present.x;
    if (!_scrolls[1])
        position.y = present.y;
    if (position != present)
        _content->SetAnchoredPosition(position);
}

Vector2 ScrollArea::NormalizedPosition() const {
    const Rect content = ContentArea();
    const Rect& window = Rectangle().Area();
    Vector2 position;
    for (const int axis : {0, 1}) {
        const float hidden = content.Size()[axis] - window.Size()[axis];
        const float before = window.Min()[axis] - content.Min()[axis];
        position[axis] = hidden > SmallestDistance ? before / hidden : before > 0 ? 1.0f : 0.0f;
    }
    return position;
}

void ScrollArea::SetNormalizedPosition(const Vector2& position) {
    if (!_content)
        return;
    if (!Node().IsAsleep())
        Part<UiLoop>().UpdateLayout();
    const Rect content = ContentArea();
    const Rect& window = Rectangle().Area();
    const Vector2 hidden = content.Size() - window.Size();
    const Vector2 way = window.Min() - position * hidden - content.Min();
    for (const int axis : {0, 1}) {
        if (std::abs(way[axis]) <= 0.01f)
            continue;
        Vector2 place = _content->AnchoredPosition();
        place[axis] += way[axis];
        _content->SetAnchoredPosition(place);
        _velocity[axis] = 0;
    }
}

void ScrollArea::OnDisabled() {
    _isDragging = false;
    _velocity = {};
}

void ScrollArea::OnPotentialDrag(PointerEvent& event) {
    if (event.Button == PointerButton::Left)
        _velocity = {};
}

void ScrollArea::OnBeginDrag(PointerEvent& event) {
    const std::optional<Vector2> point = Rectangle().ScreenToLocal(event.Position, event.PressCamera);
    if (event.Button != PointerButton::Left || !IsOn() || !_content || !point)
        return;
    _isDragging = true;
    _dragStart = *point;
    _contentStart = _content->AnchoredPosition();
    _lastPosition = _contentStart;
}

void ScrollArea::OnDrag(PointerEvent& event) {
    const std::optional<Vector2> point = Rectangle().ScreenToLocal(event.Position, event.PressCamera);
    if (!_isDragging || event.Button != PointerButton::Left || !_content || !point)
        return;
    Vector2 position = _contentStart + *point - _dragStart;
    const Vector2 back = Overshoot(position - _content->AnchoredPosition());
    position += back;
    if (_limit == ScrollLimit::Elastic) {
        for (const int axis : {0, 1}) {
            if (back[axis] != 0)
                position[axis] -= Stretch(back[axis], Rectangle().Size()[axis]);
        }
    }
    MoveTo(position);
}

void ScrollArea::OnEndDrag(PointerEvent& event) {
    if (event.Button == PointerButton::Left)
        _isDragging = false;
}

void ScrollArea::OnScroll(PointerEvent& event) {
    if (!IsOn() || !_content)
        return;
    // Turning the wheel up shows what is above.
    Vector2 way(event.ScrollDelta.x, -event.ScrollDelta.y);
    // An area that only moves sideways is scrolled by the usual wheel.
    if (_scrolls[0] && !_scrolls[1] && way.x == 0)
        way.x = -way.y;
    // A step of the wheel is at most as long as the window, so that no content is skipped.
    way *= glm::min(Vector2(WheelStep), Rectangle().Size());
    _velocity = {};
    MoveTo(_content->AnchoredPosition() + way + Overshoot(way));
}

void ScrollArea::OnLate() {
    if (!_content)
        return;
    const float seconds = Clock::UnscaledFrameDuration();
    if (seconds > 0 && !_isDragging)
        Glide(seconds);
    const Vector2 position = _content->AnchoredPosition();
    if (seconds > 0 && _isDragging)
        _velocity = Lerp(_velocity, (position - _lastPosition) / seconds, seconds * 10);
    _lastPosition = position;

    const Rect content = ContentArea();
    const Rect window = Rectangle().Area();
    if (content == _lastContent && window == _lastWindow)
        return;
    _lastContent = content;
    _lastWindow = window;
    _scrolled.Raise(NormalizedPosition());
}

void ScrollArea::Glide(float seconds) {
    const Vector2 back = Overshoot();
    if (back == Vector2() && _velocity == Vector2())
        return;
    Vector2 position = _content->AnchoredPosition();
    for (const int axis : {0, 1}) {
        float& speed = _velocity[axis];
        if (_limit == ScrollLimit::Elastic && back[axis] != 0) {
            position[axis] = Spring(position[axis], position[axis] + back[axis], speed, ReturnTime, seconds);
        } else {
            speed *= std::pow(Deceleration, seconds);
            position[axis] += speed * seconds;
        }
        if (std::abs(speed) < SmallestSpeed)
            speed = 0;
    }
    if (_limit == ScrollLimit::Hard)
        position += Overshoot(position - _content->AnchoredPosition());
    MoveTo(position);
}

}

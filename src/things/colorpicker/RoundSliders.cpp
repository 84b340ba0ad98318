/*
 * Lets the player move a handle in a circle or around a ring by pointer or by steps. Pointer and
 * step input both end in Set, which constrains the place, moves the handle and, if asked, reports
 * the new value. The subclasses supply the step and the meaning of a place.
 */
#include "things/colorpicker/RoundSliders.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

using namespace Engine;

namespace {

// Places are shares of the handle's parent area, from 0 to 1 on both axes.
constexpr Vector2 Centre(0.5f);

// Side of the largest square inside a circle that is as wide as the area.
constexpr float InnerSquareSide = 0.70710677f;

// How far a key moves the handle: in the circle as a share of its width, on the ring in radians.
constexpr float CircleStep = 0.07f;
constexpr float RingStep = 2 * std::numbers::pi_v<float> / 24;

}

// --- ARoundSlider ---

void ARoundSlider::Set(const Vector2& place, Notify notify) {
    const Vector2 constrained = Constrain(place);
    // An unchanged place raises no event, for example while the pointer is dragged on beyond the
    // edge at the same spot.
    if (constrained == _coordinates)
        return;
    _coordinates = constrained;
    UpdateHandle();
    if (notify == Notify::Listeners)
        NotifyValueChanged(constrained);
}

void ARoundSlider::UpdateHandle() {
    if (_handleRect)
        _handleRect->SetAnchors(_coordinates, _coordinates);
}

Vector2 ARoundSlider::OnCircle(const Vector2& place) const {
    constexpr float MinimalLength = 0.00001f;
    const Vector2 offset = place - Centre;
    const float length = glm::length(offset);
    // Scales the offset to the radius. Close to the centre there is no usable direction and the
    // division would fail, so the centre is returned.
    return length > MinimalLength ? Centre + offset * (_radius / length) : Centre;
}

void ARoundSlider::OnEnabled() {
    Selectable::OnEnabled();
    Set(_coordinates, Notify::Nobody);
    // Set returns early if the place was already valid, so the handle is placed explicitly.
    UpdateHandle();
}

void ARoundSlider::OnPointerDown(PointerEvent& event) {
    if (!ReactsTo(event))
        return;
    Selectable::OnPointerDown(event);
    _grabOffset = {};
    // A press on the handle drags it from there; a press beside it moves it there first.
    if (_handleRect && _handleRect->ContainsScreenPoint(event.Position, event.EnterCamera))
        _grabOffset = _handleRect->ScreenToLocal(event.Position, event.PressCamera).value_or(Vector2()) -
                      _handleRect->Area().Center();
    else
        MoveHandleTo(event);
}

void ARoundSlider::OnDrag(PointerEvent& event) {
    if (ReactsTo(event))
        MoveHandleTo(event);
}

void ARoundSlider::MoveHandle(const Vector2& direction) {
    if (IsInteractable())
        Set(Step(_coordinates, direction), Notify::Listeners);
}

void ARoundSlider::MoveHandleTo(const PointerEvent& event) {
    const Engine::Rectangle* area = _handleRect ? _handleRect->Parent() : nullptr;
    // An area without width would make the division below fail.
    if (!area || area->Area().Size().x <= 0)
        return;
    const std::optional<Vector2> point = area->ScreenToLocal(event.Position, event.PressCamera);
    if (!point)
        return;
    // With an area from -100 to 100 and no grab offset, a point at 50 gives (50 + 100) / 200 =
    // 0.75.
    const Vector2 place = (*point - _grabOffset - area->Area().Min()) / area->Area().Size();
    Set(glm::clamp(place, Vector2(0), Vector2(1)), Notify::Listeners);
}

// --- CircleSlider ---

void CircleSlider::Init(float saturation, float value) {
    Set(Vector2(saturation, value) * InnerSquareSide, Notify::Nobody);
}

Vector2 CircleSlider::Constrain(const Vector2& place) const {
    // Places inside the circle stay; others are pulled straight towards the centre onto the rim.
    return glm::distance(place, Centre) > _radius ? OnCircle(place) : place;
}

Vector2 CircleSlider::Step(const Vector2& place, const Vector2& direction) const {
    return place + direction * CircleStep;
}

void CircleSlider::NotifyValueChanged(const Vector2& place) const {
    const Vector2 values = glm::clamp((place - _radius + Centre) / InnerSquareSide, Vector2(0), Vector2(1));
    _valueChanged.Raise(values.x, values.y);
}

// --- RingSlider ---

void RingSlider::Init(float value) {
    const float angle = 2 * std::numbers::pi_v<float> * value;
    // Sine for x and cosine for y start at the top and run clockwise: 0.25 lies at the right.
    Set(Centre + _radius * Vector2(std::sin(angle), std::cos(angle)), Notify::Nobody);
}

Vector2 RingSlider::Step(const Vector2& place, const Vector2& direction) const {
    const Vector2 offset = place - Centre;
    // A direction of x = 1 turns the handle 15 degrees clockwise, and y = 1 turns it back as far.
    const float angle = std::atan2(offset.x, offset.y) + (direction.x - direction.y) * RingStep;
    return Centre + Vector2(std::sin(angle), std::cos(angle));
}

void RingSlider::NotifyValueChanged(const Vector2& place) const {
    const Vector2 offset = place - Centre;
    const float turns = std::atan2(offset.x, offset.y) / (2 * std::numbers::pi_v<float>);
    // The left half has negative angles. The leftmost point gives -0.25, which becomes 0.75, so
    // the value stays between 0 and 1.
    _valueChanged.Raise(turns < 0 ? turns + 1 : turns);
}

}

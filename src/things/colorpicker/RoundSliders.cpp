#include "things/colorpicker/RoundSliders.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

using namespace Engine;

namespace {

constexpr Vector2 Middle(0.5f);

// The side of the square within a circle as wide as the area.
constexpr float Side = 0.70710677f;

}

// --- ARoundSlider ---

void ARoundSlider::Set(const Vector2& place, Notify notify) {
    const Vector2 forced = Force(place);
    if (forced == _coordinates)
        return;
    _coordinates = forced;
    ShowPlace();
    if (notify == Notify::Listeners)
        Tell(forced);
}

void ARoundSlider::ShowPlace() {
    if (_handleRect)
        _handleRect->SetAnchors(_coordinates, _coordinates);
}

Vector2 ARoundSlider::OnCircle(const Vector2& place) const {
    constexpr float Nowhere = 0.00001f;
    const Vector2 offset = place - Middle;
    const float length = glm::length(offset);
    return length > Nowhere ? Middle + offset * (_radius / length) : Middle;
}

void ARoundSlider::OnEnabled() {
    Selectable::OnEnabled();
    Set(_coordinates, Notify::Nobody);
    ShowPlace();
}

void ARoundSlider::OnPointerDown(PointerEvent& event) {
    if (!ReactsTo(event))
        return;
    Selectable::OnPointerDown(event);
    _grip = {};
    // The handle stays under the finger that takes it; a press beside it brings it there.
    if (_handleRect && _handleRect->ContainsScreenPoint(event.Position, event.EnterCamera))
        _grip = _handleRect->ScreenToLocal(event.Position, event.PressCamera).value_or(Vector2()) -
                _handleRect->Area().Center();
    else
        Follow(event);
}

void ARoundSlider::OnDrag(PointerEvent& event) {
    if (ReactsTo(event))
        Follow(event);
}

void ARoundSlider::Follow(const PointerEvent& event) {
    const Engine::Rectangle* area = _handleRect ? _handleRect->Parent() : nullptr;
    if (!area || area->Area().Size().x <= 0)
        return;
    const std::optional<Vector2> point = area->ScreenToLocal(event.Position, event.PressCamera);
    if (!point)
        return;
    const Vector2 place = (*point - _grip - area->Area().Min()) / area->Area().Size();
    Set(glm::clamp(place, Vector2(0), Vector2(1)), Notify::Listeners);
}

// --- CircleSlider ---

void CircleSlider::Init(float saturation, float value) {
    Set(Vector2(saturation, value) * Side, Notify::Nobody);
}

Vector2 CircleSlider::Force(const Vector2& place) const {
    return glm::distance(place, Middle) > _radius ? OnCircle(place) : place;
}

void CircleSlider::Tell(const Vector2& place) const {
    const Vector2 values = glm::clamp((place - _radius + Middle) / Side, Vector2(0), Vector2(1));
    _valueChanged.Raise(values.x, values.y);
}

// --- RingSlider ---

void RingSlider::Init(float value) {
    const float angle = 2 * std::numbers::pi_v<float> * value;
    Set(Middle + _radius * Vector2(std::sin(angle), std::cos(angle)), Notify::Nobody);
}

void RingSlider::Tell(const Vector2& place) const {
    const Vector2 offset = place - Middle;
    const float turns = std::atan2(offset.x, offset.y) / (2 * std::numbers::pi_v<float>);
    _valueChanged.Raise(turns < 0 ? turns + 1 : turns);
}

}

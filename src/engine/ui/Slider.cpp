#include "engine/ui/Slider.h"

namespace Engine {

void Slider::SetValue(float value, Notify notify) {
    value = std::clamp(value, std::min(_minimum, _maximum), std::max(_minimum, _maximum));
    if (_hasWholeNumbers)
        value = std::round(value);
    if (_value == value)
        return;
    _value = value;
    ShowValue();
    if (notify == Notify::Listeners)
        _changed.Raise(value);
}

void Slider::SetNormalizedValue(float value, Notify notify) {
    SetValue(Lerp(_minimum, _maximum, value), notify);
}

void Slider::SetLimits(float minimum, float maximum) {
    _minimum = minimum;
    _maximum = maximum;
    SetValue(_value);
    ShowValue();
}

void Slider::SetWholeNumbers(bool isWhole) {
    _hasWholeNumbers = isWhole;
    SetValue(_value);
}

void Slider::SetDirection(SliderDirection direction) {
    _direction = direction;
    ShowValue();
}

void Slider::SetFillRectangle(Handle<Engine::Rectangle> rectangle) {
    _fill = std::move(rectangle);
    ShowValue();
}

void Slider::SetHandleRectangle(Handle<Engine::Rectangle> rectangle) {
    _handle = std::move(rectangle);
    ShowValue();
}

int Slider::AxisOf() const {
    return _direction == SliderDirection::LeftToRight || _direction == SliderDirection::RightToLeft ? 0 : 1;
}

bool Slider::IsReversed() const {
    return _direction == SliderDirection::RightToLeft || _direction == SliderDirection::TopToBottom;
}

void Slider::ShowValue() {
    const int axis = AxisOf();
    const float place = IsReversed() ? 1 - NormalizedValue() : NormalizedValue();
    if (_fill) {
        Vector2 minimum(0);
        Vector2 maximum(1);
        (IsReversed() ? minimum : maximum)[axis] = place;
        _fill->SetAnchors(minimum, maximum);
    }
    if (_handle) {
        Vector2 minimum(0);
        Vector2 maximum(1);
        minimum[axis] = maximum[axis] = place;
        _handle->SetAnchors(minimum, maximum);
    }
}

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    ShowValue();
}

void Slider::OnPointerDown(PointerEvent& event) {
    if (!Answers(event))
        return;
    Selectable::OnPointerDown(event);
    _grip = {};
    // The handle stays under the finger that takes it; a press beside it brings it there.
    if (_handle && _handle->ContainsScreenPoint(event.Position, event.EnterCamera))
        _grip = _handle->ScreenToLocal(event.Position, event.EnterCamera).value_or(Vector2()) -
                _handle->Area().Center();
    else
        Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
    if (Answers(event))
        Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    const Engine::Rectangle* track = _handle ? _handle->Parent() : _fill ? _fill->Parent() : nullptr;
    if (!track)
        track = &Rectangle();
    const std::optional<Vector2> point = track->ScreenToLocal(event.Position, event.PressCamera);
    const int axis = AxisOf();
    const Rect& area = track->Area();
    if (!point || area.Size()[axis] <= 0)
        return;
    const float place = Clamp01(((*point - _grip)[axis] - area.Min()[axis]) / area.Size()[axis]);
    SetNormalizedValue(IsReversed() ? 1 - place : place);
}

}

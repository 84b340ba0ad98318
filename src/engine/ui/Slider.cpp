#include "engine/ui/Slider.h"

namespace Engine {

void Slider::SetValue(float value, Notify notify) {
    value = std::clamp(value, std::min(_minimum, _maximum), std::max(_minimum, _maximum));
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

void Slider::SetFillRectangle(Handle<Engine::Rectangle> rectangle) {
    _fill = std::move(rectangle);
    ShowValue();
}

void Slider::SetHandleRectangle(Handle<Engine::Rectangle> rectangle) {
    _handle = std::move(rectangle);
    ShowValue();
}

void Slider::ShowValue() {
    const float place = NormalizedValue();
    if (_fill)
        _fill->SetAnchors({0, 0}, {place, 1});
    if (_handle)
        _handle->SetAnchors({place, 0}, {place, 1});
}

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    ShowValue();
}

void Slider::OnPointerDown(PointerEvent& event) {
    if (!ReactsTo(event))
        return;
    Selectable::OnPointerDown(event);
    _grip = 0;
    // A press on the handle grips it without moving it; a press beside it moves the handle to the pointer.
    if (_handle && _handle->ContainsScreenPoint(event.Position, event.EnterCamera))
        _grip = _handle->ScreenToLocal(event.Position, event.EnterCamera).value_or(Vector2()).x -
                _handle->Area().Center().x;
    else
        FollowPointer(event);
}

void Slider::OnDrag(PointerEvent& event) {
    if (ReactsTo(event))
        FollowPointer(event);
}

void Slider::FollowPointer(const PointerEvent& event) {
    const Engine::Rectangle* track = _handle ? _handle->Parent() : _fill ? _fill->Parent() : nullptr;
    if (!track)
        track = &Rectangle();
    const std::optional<Vector2> point = track->ScreenToLocal(event.Position, event.PressCamera);
    const Rect& area = track->Area();
    if (point && area.Width > 0)
        SetNormalizedValue(Clamp01((point->x - _grip - area.X) / area.Width));
}

}

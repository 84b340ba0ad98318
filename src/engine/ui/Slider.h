#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Engine {

// Lets the player choose a number by dragging a handle from left to right. The anchors of the handle and of
// the filled part follow the value within their parents.
class Slider final : public Selectable, public IPotentialDragHandler, public IDragHandler {
public:
    float Value() const { return _value; }

    // The value is clamped to the limits.
    void SetValue(float value, Notify notify = Notify::Listeners);

    // The place of the value between the limits, from 0 to 1.
    float NormalizedValue() const { return InverseLerp(_minimum, _maximum, _value); }

    void SetNormalizedValue(float value, Notify notify = Notify::Listeners);

    float Minimum() const { return _minimum; }

    float Maximum() const { return _maximum; }

    void SetLimits(float minimum, float maximum);

    const Handle<Engine::Rectangle>& FillRectangle() const { return _fill; }

    void SetFillRectangle(Handle<Engine::Rectangle> rectangle);

    const Handle<Engine::Rectangle>& HandleRectangle() const { return _handle; }

    void SetHandleRectangle(Handle<Engine::Rectangle> rectangle);

    EventPort<void(float)>& Changed() { return _changed; }

    void OnEnabled() override;
    void OnPointerDown(PointerEvent& event) override;

    void OnPotentialDrag(PointerEvent& event) override { event.UsesDragThreshold = false; }

    void OnDrag(PointerEvent& event) override;

private:
    // Moves the handle to the pointer.
    void FollowPointer(const PointerEvent& event);
    void ShowValue();

    float _value = 0;
    float _minimum = 0;
    float _maximum = 1;
    Handle<Engine::Rectangle> _fill;
    Handle<Engine::Rectangle> _handle;
    // The distance from the handle's middle to the point where the player took it, to the right.
    float _grip = 0;
    Event<void(float)> _changed;
};

}

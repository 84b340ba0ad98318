#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Engine {

enum class SliderDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

// Lets the player choose a number by dragging a handle. The anchors of the handle and of the filled part
// follow the value within the rectangles above them.
class Slider final : public Selectable, public IPotentialDragHandler, public IDragHandler {
public:
    float Value() const { return _value; }

    // Clamped to the limits, and rounded if only whole numbers are wanted.
    void SetValue(float value, Notify notify = Notify::Listeners);

    // Where the value lies between the limits, from 0 to 1.
    float NormalizedValue() const { return InverseLerp(_minimum, _maximum, _value); }

    void SetNormalizedValue(float value, Notify notify = Notify::Listeners);

    float Minimum() const { return _minimum; }

    float Maximum() const { return _maximum; }

    void SetLimits(float minimum, float maximum);

    bool HasWholeNumbers() const { return _hasWholeNumbers; }

    void SetWholeNumbers(bool isWhole);

    SliderDirection Direction() const { return _direction; }

    void SetDirection(SliderDirection direction);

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
    void Follow(const PointerEvent& event);
    void ShowValue();
    int AxisOf() const;
    bool IsReversed() const;

    float _value = 0;
    float _minimum = 0;
    float _maximum = 1;
    bool _hasWholeNumbers = false;
    SliderDirection _direction = SliderDirection::LeftToRight;
    Handle<Engine::Rectangle> _fill;
    Handle<Engine::Rectangle> _handle;
    // From the handle's middle to where it was taken.
    Vector2 _grip;
    Event<void(float)> _changed;
};

}

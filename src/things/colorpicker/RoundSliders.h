#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Selectable.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// Base of sliders whose handle is dragged over a round area. The area is the handle's parent rectangle;
// positions in it go from (0, 0) at the lower left to (1, 1).
class ARoundSlider : public Engine::Selectable,
                     public Engine::IPotentialDragHandler,
                     public Engine::IDragHandler,
                     public Engine::IHandleControl {
public:
    Engine::Handle<Engine::Rectangle> _handleRect;
    // Radius of the circle or ring, as a share of the area's width.
    float _radius = 0.5f;

    void OnEnabled() override;
    void OnPointerDown(Engine::PointerEvent& event) override;

    void OnPotentialDrag(Engine::PointerEvent& event) override { event.UsesDragThreshold = false; }

    void OnDrag(Engine::PointerEvent& event) override;

    const Engine::Rectangle& HandleRectangle() const override { return *_handleRect; }

    void MoveHandle(const Engine::Vector2& direction) override;

protected:
    void Set(const Engine::Vector2& place, Engine::Notify notify);

    // The nearest position that the handle may take.
    virtual Engine::Vector2 Constrain(const Engine::Vector2& place) const = 0;

    // The position one step of a key away from this one.
    virtual Engine::Vector2 Step(const Engine::Vector2& place, const Engine::Vector2& direction) const = 0;

    virtual void NotifyValueChanged(const Engine::Vector2& place) const = 0;

    // The point of the circle in the same direction from the centre. The centre itself stays.
    Engine::Vector2 OnCircle(const Engine::Vector2& place) const;

private:
    void MoveHandleTo(const Engine::PointerEvent& event);
    void UpdateHandle();

    Engine::Vector2 _coordinates;
    // From the handle's centre to the point where the player grabbed it.
    Engine::Vector2 _grabOffset;
};

// Chooses saturation and value, each from 0 to 1, within a circle.
class CircleSlider final : public ARoundSlider {
public:
    void Init(float saturation, float value);

    Engine::EventPort<void(float, float)>& OnValueChanged() { return _valueChanged; }

protected:
    Engine::Vector2 Constrain(const Engine::Vector2& place) const override;
    Engine::Vector2 Step(const Engine::Vector2& place, const Engine::Vector2& direction) const override;
    void NotifyValueChanged(const Engine::Vector2& place) const override;

private:
    Engine::Event<void(float, float)> _valueChanged;
};

// Chooses a number on a ring: 0 at the top, clockwise up to 1.
class RingSlider final : public ARoundSlider {
public:
    void Init(float value);

    Engine::EventPort<void(float)>& OnValueChanged() { return _valueChanged; }

protected:
    Engine::Vector2 Constrain(const Engine::Vector2& place) const override { return OnCircle(place); }

    // Right and down turn clockwise.
    Engine::Vector2 Step(const Engine::Vector2& place, const Engine::Vector2& direction) const override;
    void NotifyValueChanged(const Engine::Vector2& place) const override;

private:
    Engine::Event<void(float)> _valueChanged;
};

}

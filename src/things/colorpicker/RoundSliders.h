#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// A handle that the player drags over a round area, which is the rectangle above the handle. Places go from
// (0, 0), the area's lower left, to (1, 1).
class ARoundSlider : public Engine::Selectable,
                     public Engine::IPotentialDragHandler,
                     public Engine::IDragHandler {
public:
    Engine::Handle<Engine::Rectangle> _handleRect;
    // Of the circle or ring.
    float _radius = 0.5f;

    void OnEnabled() override;
    void OnPointerDown(Engine::PointerEvent& event) override;

    void OnPotentialDrag(Engine::PointerEvent& event) override { event.UsesDragThreshold = false; }

    void OnDrag(Engine::PointerEvent& event) override;

protected:
    void Set(const Engine::Vector2& place, Engine::Notify notify);

    // The nearest place at which the handle can be.
    virtual Engine::Vector2 Force(const Engine::Vector2& place) const = 0;

    virtual void Tell(const Engine::Vector2& place) const = 0;

    // On the circle, in the same direction from the middle; the middle itself stays.
    Engine::Vector2 OnCircle(const Engine::Vector2& place) const;

private:
    void Follow(const Engine::PointerEvent& event);
    void ShowPlace();

    Engine::Vector2 _coordinates;
    // From the handle's middle to where it was taken.
    Engine::Vector2 _grip;
};

// Chooses two numbers from 0 to 1 within a circle: how strong a colour is, and how bright.
class CircleSlider final : public ARoundSlider {
public:
    void Init(float saturation, float value);

    Engine::EventPort<void(float, float)>& OnValueChanged() { return _valueChanged; }

protected:
    Engine::Vector2 Force(const Engine::Vector2& place) const override;
    void Tell(const Engine::Vector2& place) const override;

private:
    Engine::Event<void(float, float)> _valueChanged;
};

// Chooses one number on a ring: 0 at the top, and clockwise up to 1.
class RingSlider final : public ARoundSlider {
public:
    void Init(float value);

    Engine::EventPort<void(float)>& OnValueChanged() { return _valueChanged; }

protected:
    Engine::Vector2 Force(const Engine::Vector2& place) const override { return OnCircle(place); }

    void Tell(const Engine::Vector2& place) const override;

private:
    Engine::Event<void(float)> _valueChanged;
};

}

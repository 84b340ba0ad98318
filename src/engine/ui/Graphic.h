#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// Base of everything that can be seen on a canvas. What lies later among its siblings, or below it, is drawn
// over it. Overrides of OnEnabled and OnDisabled must call these versions as well.
class Graphic : public UiComponent {
public:
    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color);

    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    // Multiplies with the colour: a control shows its state by it.
    const Engine::Color& Tint() const { return _tint; }

    void SetTint(const Engine::Color& tint);

    // Replaces the usual material, unless it is none.
    const Ref<Engine::Material>& Material() const { return _material; }

    void SetMaterial(Ref<Engine::Material> material);

    // Whether it takes pointer events, or else lets them through to what lies behind.
    bool TakesPointer() const { return _takesPointer; }

    void SetTakesPointer(bool takesPointer) { _takesPointer = takesPointer; }

    // Whether a point of its rectangle belongs to it.
    virtual bool Contains(const Vector2& point) const { return Rectangle().Area().Contains(point); }

    // The area that it may draw on: its rectangle, unless it goes beyond that.
    virtual Rect PaintedArea() const { return Rectangle().Area(); }

    // Adds what it shows to a list, in its rectangle's own space. The colour is its own, with its tint, under
    // the canvas groups above.
    virtual void Paint(DrawList& list, const Engine::Color& color) = 0;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Color _color = Engine::Color::White;
    Engine::Color _tint = Engine::Color::White;
    Ref<Engine::Material> _material;
    bool _takesPointer = true;
};

}

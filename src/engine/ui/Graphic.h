#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// Base of everything that can be seen on a canvas. Later siblings and objects below it are drawn over it.
// Overrides of OnEnabled and OnDisabled must call the versions of this class.
class Graphic : public UiComponent {
public:
    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color);

    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    // Multiplied with the colour. Controls show their state by it.
    const Engine::Color& Tint() const { return _tint; }

    void SetTint(const Engine::Color& tint);

    // The material that replaces the default one, or none.
    const Ref<Engine::Material>& Material() const { return _material; }

    void SetMaterial(Ref<Engine::Material> material);

    // Whether the graphic takes pointer events, or else lets them through to what lies behind.
    bool TakesPointer() const { return _takesPointer; }

    void SetTakesPointer(bool takesPointer) { _takesPointer = takesPointer; }

    // Whether the graphic covers a point, which is in the space of the rectangle.
    virtual bool Contains(const Vector2& point) const { return Rectangle().Area().Contains(point); }

    // The area that the graphic may draw on, in the space of the rectangle.
    virtual Rect PaintedArea() const { return Rectangle().Area(); }

    // Adds the graphic to a list, in the space of the rectangle. `color` combines the graphic's colour and
    // tint with the opacity of the canvas groups.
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

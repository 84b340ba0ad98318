/*
 * Stores the look of a graphic and marks it for drawing when a setter changes it; switching the
 * graphic on or off marks it for layout, too.
 */
#include "engine/ui/Graphic.h"

namespace Engine {

void Graphic::SetColor(const Engine::Color& color) {
    if (_color == color)
        return;
    _color = color;
    MarkForDrawing();
}

void Graphic::SetTint(const Engine::Color& tint) {
    if (_tint == tint)
        return;
    _tint = tint;
    MarkForDrawing();
}

void Graphic::SetMaterial(Ref<Engine::Material> material) {
    _material = std::move(material);
    MarkForDrawing();
}

void Graphic::OnEnabled() {
    MarkForDrawing();
    MarkForLayout();
}

void Graphic::OnDisabled() {
    MarkForDrawing();
    MarkForLayout();
}

}

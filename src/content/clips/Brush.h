#pragma once

#include "engine/graphics/DrawList.h"

namespace Content {

// Paints the frames of drawn clips. Places are in pixels from the lower left.
class Brush {
public:
    Brush(Engine::DrawList& list, const Engine::Vector2& size)
        : _list(list)
        , _size(size) {}

    const Engine::Vector2& Size() const { return _size; }

    // Everything from one height up to another, in a colour that changes on the way.
    void Sky(const Engine::Color32& below, const Engine::Color32& above, float from, float to) const;

    // A shape without dents, by its corners.
    void Shape(std::span<const Engine::Vector2> corners, const Engine::Color32& color) const;

    void Shape(std::initializer_list<Engine::Vector2> corners, const Engine::Color32& color) const {
        Shape(std::span(corners.begin(), corners.size()), color);
    }

    void Ellipse(
        const Engine::Vector2& center, const Engine::Vector2& radii, const Engine::Color32& color) const;

    void Disc(const Engine::Vector2& center, float radius, const Engine::Color32& color) const {
        Ellipse(center, Engine::Vector2(radius), color);
    }

    // Light that fades to its edge.
    void Glow(const Engine::Vector2& center, float radius, const Engine::Color32& color) const;

    void Box(const Engine::Rect& box, const Engine::Color32& color) const { _list.AddRectangle(box, color); }

    void Line(const Engine::Vector2& from, const Engine::Vector2& to, float width,
        const Engine::Color32& color) const;

    // A range of hills from one edge of the picture to the other. The waves are those between the edges.
    void Hills(float level, float swing, float waves, float shift, const Engine::Color32& color) const;

    // Three puffs.
    void Cloud(const Engine::Vector2& place, float size, const Engine::Color32& color) const;

    // A house with a pointed roof and two windows; the place is the middle of its foot.
    void House(const Engine::Vector2& place, const Engine::Vector2& size, const Engine::Color32& wall,
        const Engine::Color32& roof, const Engine::Color32& window) const;

private:
    // A fan around a point, with a colour in its middle and one at its edge.
    void Fan(const Engine::Vector2& center, const Engine::Vector2& radii, const Engine::Color32& middle,
        const Engine::Color32& edge) const;

    Engine::DrawList& _list;
    const Engine::Vector2 _size;
};

}

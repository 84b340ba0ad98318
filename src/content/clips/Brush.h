#pragma once

#include "engine/graphics/DrawList.h"

namespace Content {

// Draws the frames of animated clips from simple shapes. Positions are in pixels from the lower left.
class Brush {
public:
    Brush(Engine::DrawList& list, const Engine::Vector2& size)
        : _list(list)
        , _size(size) {}

    const Engine::Vector2& Size() const { return _size; }

    // A vertical gradient across the whole width, between two heights.
    void Sky(const Engine::Color32& below, const Engine::Color32& above, float from, float to) const;

    // A convex polygon.
    void Shape(std::span<const Engine::Vector2> corners, const Engine::Color32& color) const;

    void Shape(std::initializer_list<Engine::Vector2> corners, const Engine::Color32& color) const {
        Shape(std::span(corners.begin(), corners.size()), color);
    }

    void Ellipse(
        const Engine::Vector2& center, const Engine::Vector2& radii, const Engine::Color32& color) const;

    void Disc(const Engine::Vector2& center, float radius, const Engine::Color32& color) const {
        Ellipse(center, Engine::Vector2(radius), color);
    }

    // A glow that fades out towards its edge.
    void Glow(const Engine::Vector2& center, float radius, const Engine::Color32& color) const;

    void Box(const Engine::Rect& box, const Engine::Color32& color) const { _list.AddRectangle(box, color); }

    void Line(const Engine::Vector2& from, const Engine::Vector2& to, float width,
        const Engine::Color32& color) const;

    // A range of hills across the whole width. `level` and `swing` are their mean height and amplitude in
    // pixels, `waves` is the number of waves across the picture, `shift` their phase.
    void Hills(float level, float swing, float waves, float shift, const Engine::Color32& color) const;

    // A cloud of three puffs.
    void Cloud(const Engine::Vector2& place, float size, const Engine::Color32& color) const;

    // A house with a pointed roof and two windows. `place` is the middle of its lower edge.
    void House(const Engine::Vector2& place, const Engine::Vector2& size, const Engine::Color32& wall,
        const Engine::Color32& roof, const Engine::Color32& window) const;

private:
    // An ellipse with a gradient from its middle to its edge, as a triangle fan.
    void Fan(const Engine::Vector2& center, const Engine::Vector2& radii, const Engine::Color32& middle,
        const Engine::Color32& edge) const;

    Engine::DrawList& _list;
    const Engine::Vector2 _size;
};

}

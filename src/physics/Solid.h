#pragma once

#include "engine/physics/Collider.h"

#include <array>
#include <optional>
#include <variant>
#include <vector>

namespace Engine::Detail {

// More exact than the places of the world: whatever stands still must not tremble.
using Point = glm::dvec3;

// Between the centres of a capsule's caps; both are the same for a sphere.
struct Line {
    Point Start;
    Point End;

    Line MovedBy(const Point& way) const { return {Start + way, End + way}; }
};

// Where a solid is nearest to a line.
struct Nearness {
    // On the solid's surface.
    Point Spot;
    // From there to the line, of length 1.
    Point Normal;
    // Negative if the line runs through the solid: so far has it to go along the normal to be out.
    double Distance = 0;
};

// A convex piece of a collider, as a character motor sees it: a box, a triangle, which counts only for who is
// in front of it, or a line with a rounding around it.
class Solid {
public:
    struct Box {
        Point Center;
        glm::dmat3 Axes;
        Point HalfSize;
    };

    struct Triangle {
        std::array<Point, 3> Corners;
        Point Front;
    };

    struct Round {
        Line Core;
        double Radius;
    };

    using Shape = std::variant<Box, Triangle, Round>;

    Solid(Collider& collider, Shape shape)
        : _collider(&collider)
        , _shape(std::move(shape)) {}

    // Valid until the frame ends, whatever happens to it.
    Collider& Owner() const { return *_collider; }

    // None for who is behind it.
    std::optional<Nearness> NearestTo(const Line& line) const;

    // Of the faces that meet at a spot on the surface, the most level one: on the edge of a step that is its
    // top.
    Point FaceAt(const Nearness& nearness, const Point& up) const;

private:
    Collider* _collider;
    Shape _shape;
};

// Where the line, going this way, first comes as near to the solid as this distance, and which part of the
// way that is. None if it doesn't, or if it is that near already and goes away from it.
struct Meeting {
    double Part = 0;
    Nearness Where;
};

std::optional<Meeting> Meet(const Solid& solid, const Line& line, const Point& way, double distance);

// What a way has to keep to: it leads at least so far along the normal.
struct Limit {
    Point Normal;
    double Least = 0;
};

// Of all ways that keep to the limits, the one that is nearest to the wanted one; none if there is no such
// way.
std::optional<Point> Fit(const Point& wanted, const std::vector<Limit>& limits);

}

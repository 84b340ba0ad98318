#pragma once

#include "engine/values/Math.h"

#include <functional>

// Solid shapes as signed distance fields: the rough distance of a point from the surface, negative inside.
// Fields can be blended smoothly into each other, which gives bodies, clothes and cars their rounded forms.
namespace Sculpting {

using Field = std::function<float(const Engine::Vector3&)>;

// --- Shapes ---

Field Sphere(const Engine::Vector3& center, float radius);
// An ellipsoid. `radii` are half its size along each axis.
Field Ellipsoid(const Engine::Vector3& center, const Engine::Vector3& radii);
// A capsule whose radius changes evenly from one end to the other.
Field Capsule(const Engine::Vector3& from, float fromRadius, const Engine::Vector3& to, float toRadius);
// A box with rounded edges. `halfSize` includes the rounding.
Field RoundedBox(const Engine::Vector3& center, const Engine::Vector3& halfSize, float rounding);
// A torus around the y axis.
Field Torus(const Engine::Vector3& center, float radius, float thickness);
// The field's horizontal cross-section at the middle height, extruded from `low` to `high`, with rounded
// edges.
Field Extruded(Field outline, float low, float high, float rounding);
// Everything behind the plane through the point. The normal points out of the solid.
Field HalfSpace(const Engine::Vector3& point, const Engine::Vector3& normal);

// --- Operations; `blend` is how far from the seam two surfaces are blended ---

Field Union(Field a, Field b, float blend = 0);
Field Union(std::vector<Field> shapes, float blend = 0);
Field Intersect(Field a, Field b, float blend = 0);
Field Subtract(Field shape, Field hole, float blend = 0);
// Grows the solid by this distance on all sides, or shrinks it if the distance is negative.
Field Offset(Field shape, float by);
// Moves and turns the solid. The matrix must not scale it, since distances would change.
Field Transformed(Field shape, const Engine::Matrix4& placement);
// Mirrors the solid's half at +x to -x.
Field Mirrored(Field shape);

// The field's gradient: the surface's normal, not normalized.
Engine::Vector3 GradientOf(const Field& field, const Engine::Vector3& point);

// Rises smoothly from 0 to 1 between two values. If `from` is the greater one, it falls from 1 to 0 as the
// value grows.
inline float SmoothStep(float from, float to, float value) {
    const float share = Engine::Clamp01((value - from) / (to - from));
    return share * share * (3 - 2 * share);
}

}

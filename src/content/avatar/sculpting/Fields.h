#pragma once

#include "engine/values/Math.h"

#include <functional>

// Solid shapes as fields: how far a point is from the surface, roughly, and negative inside. They melt into
// each other like clay, which is how bodies and clothes get their rounded forms.
namespace Content::Sculpting {

using Field = std::function<float(const Engine::Vector3&)>;

// --- Shapes ---

Field Ball(const Engine::Vector3& center, float radius);
// Half its size along each axis.
Field Egg(const Engine::Vector3& center, const Engine::Vector3& radii);
// A stick with round ends of different thickness.
Field Limb(const Engine::Vector3& from, float fromRadius, const Engine::Vector3& to, float toRadius);
// Half its size along each axis; the rounding counts within that.
Field Block(const Engine::Vector3& center, const Engine::Vector3& halfSize, float rounding);
// Lies flat around the y axis.
Field Ring(const Engine::Vector3& center, float radius, float thickness);
// What is as wide as the field is at a middle height, from one height to another, with round edges.
Field Slab(Field outline, float low, float high, float rounding);
// Everything behind the plane through the point; the normal points out of it.
Field Behind(const Engine::Vector3& point, const Engine::Vector3& normal);

// --- What can be done with them; the softness is how far from the seam they melt ---

Field Join(Field a, Field b, float softness = 0);
Field Join(std::vector<Field> shapes, float softness = 0);
Field Intersect(Field a, Field b, float softness = 0);
Field Without(Field shape, Field hole, float softness = 0);
// Thicker by so much all around, or thinner.
Field Grown(Field shape, float by);
// In the place that the matrix gives, which must not stretch it.
Field Placed(Field shape, const Engine::Matrix4& placement);
// The same on both sides: the shape is on the side of +x.
Field Mirrored(Field shape);

// The direction in which the field grows, which is the surface's normal.
Engine::Vector3 SlopeOf(const Field& field, const Engine::Vector3& point);

// A smooth step from 0 to 1 between two values.
inline float Step(float from, float to, float value) {
    const float share = Engine::Clamp01((value - from) / (to - from));
    return share * share * (3 - 2 * share);
}

}

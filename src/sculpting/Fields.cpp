/*
 * Builds solids as closures that compute a value for a point when called. The operations move the
 * closures they are given into a new one and evaluate them there, so a combined solid is a tree
 * that is walked again for each sampled point. Unions, intersection and subtraction share one
 * smooth minimum, with signs flipped where a maximum is needed. GradientOf works on a field from
 * outside, by sampling it.
 */
#include "sculpting/Fields.h"

namespace Sculpting {

using namespace Engine;

namespace {

// Equal values are lowered the most, by a quarter of `blend`, and the effect ends where they
// differ by `blend`. With a = b = 0.1 and a blend of 0.4, `near` is 1 and the result is 0.
float SmoothMinimum(float a, float b, float blend) {
    if (blend <= 0)
        return std::min(a, b);
    const float near = std::max(blend - std::abs(a - b), 0.0f) / blend;
    return std::min(a, b) - near * near * blend / 4;
}

}

Field Sphere(const Vector3& center, float radius) {
    return [=](const Vector3& point) { return Distance(point, center) - radius; };
}

Field Ellipsoid(const Vector3& center, const Vector3& radii) {
    return [=](const Vector3& point) {
        const Vector3 scaled = (point - center) / radii;
        const float distance = Length(scaled);
        const float slope = Length(scaled / radii);
        // Divides the scaled distance minus 1 by the length of its gradient, which is slope /
        // distance. Radii (1, 2, 1) and the point (0, 3, 0) give 1.5 * 0.5 / 0.75 = 1. At the
        // centre the slope vanishes, so the smallest radius is used.
        return slope < 1e-5f ? -std::min({radii.x, radii.y, radii.z}) : distance * (distance - 1) / slope;
    };
}

Field Capsule(const Vector3& from, float fromRadius, const Vector3& to, float toRadius) {
    const Vector3 way = to - from;
    const float lengthSquared = LengthSquared(way);
    return [=](const Vector3& point) {
        const float share = Clamp01(Dot(point - from, way) / lengthSquared);
        return Distance(point, from + way * share) - Lerp(fromRadius, toRadius, share);
    };
}

Field RoundedBox(const Vector3& center, const Vector3& halfSize, float rounding) {
    return [=](const Vector3& point) {
        // Measures from a box that is smaller by the rounding, which the subtraction at the end
        // adds again with round edges.
        const Vector3 out = glm::abs(point - center) - halfSize + rounding;
        return Length(glm::max(out, Vector3(0))) + std::min(std::max({out.x, out.y, out.z}), 0.0f) - rounding;
    };
}

Field Torus(const Vector3& center, float radius, float thickness) {
    return [=](const Vector3& point) {
        const Vector3 offset = point - center;
        return Length(Vector2(Length(Vector2(offset.x, offset.z)) - radius, offset.y)) - thickness;
    };
}

Field Extruded(Field outline, float low, float high, float rounding) {
    return [outline = std::move(outline), middle = (low + high) / 2, half = (high - low) / 2, rounding](
               const Vector3& point) {
        const Vector2 out(
            outline({point.x, middle, point.z}) + rounding, std::abs(point.y - middle) - half + rounding);
        return Length(glm::max(out, Vector2(0))) + std::min(std::max(out.x, out.y), 0.0f) - rounding;
    };
}

Field HalfSpace(const Vector3& point, const Vector3& normal) {
    const Vector3 out = Normalized(normal);
    return [=](const Vector3& other) { return Dot(other - point, out); };
}

Field Union(Field a, Field b, float blend) {
    return [a = std::move(a), b = std::move(b), blend](
               const Vector3& point) { return SmoothMinimum(a(point), b(point), blend); };
}

Field Union(std::vector<Field> shapes, float blend) {
    return [shapes = std::move(shapes), blend](const Vector3& point) {
        // Needs at least one shape. With a blend, the order can change the result, since each
        // shape is blended into the value so far.
        float value = shapes.front()(point);
        for (std::size_t i = 1; i < shapes.size(); ++i)
            value = SmoothMinimum(value, shapes[i](point), blend);
        return value;
    };
}

// A maximum is a minimum with flipped signs. The blend then raises the value, so it takes material
// away at the seam.
Field Intersect(Field a, Field b, float blend) {
    return [a = std::move(a), b = std::move(b), blend](
               const Vector3& point) { return -SmoothMinimum(-a(point), -b(point), blend); };
}

Field Subtract(Field shape, Field hole, float blend) {
    return [shape = std::move(shape), hole = std::move(hole), blend](
               const Vector3& point) { return -SmoothMinimum(-shape(point), hole(point), blend); };
}

Field Offset(Field shape, float by) {
    return [shape = std::move(shape), by](const Vector3& point) { return shape(point) - by; };
}

Field Transformed(Field shape, const Matrix4& placement) {
    return [shape = std::move(shape), back = glm::inverse(placement)](
               const Vector3& point) { return shape(TransformPoint(back, point)); };
}

Field Mirrored(Field shape) {
    return [shape = std::move(shape)](
               const Vector3& point) { return shape({std::abs(point.x), point.y, point.z}); };
}

Vector3 GradientOf(const Field& field, const Vector3& point) {
    // Central differences over four corners of a small cube: enough, and cheaper than two samples along each
    // axis.
    constexpr float Reach = 0.003f;
    Vector3 slope(0);
    for (const Vector3& corner :
        {Vector3(1, -1, -1), Vector3(-1, -1, 1), Vector3(-1, 1, -1), Vector3(1, 1, 1)})
        slope += corner * field(point + corner * Reach);
    // The corners add up to zero, so a constant part of the field cancels out, while each axis
    // gathers its slope four times.
    return slope / (4 * Reach);
}

}

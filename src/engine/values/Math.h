#pragma once

// The build configures glm so that a vector made without arguments is zero, and a quaternion the identity.

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <numbers>
#include <optional>

// Vectors, rotations and shapes, in single precision. y points up; yaw 0 looks along +z and yaw 90 along +x.
// Angles are in degrees wherever a name does not say otherwise.
namespace Engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Vector2Int = glm::ivec2;
using Vector3Int = glm::ivec3;
// A rotation. The constructor takes w first. `rotation * vector` rotates; `a * b` rotates by b, then by a.
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

static_assert(!std::is_trivially_default_constructible_v<Vector3>, "GLM_FORCE_CTOR_INIT must be defined.");

namespace Axis {
inline constexpr Vector3 Right{1, 0, 0};
inline constexpr Vector3 Up{0, 1, 0};
inline constexpr Vector3 Forward{0, 0, 1};
}

inline constexpr float DegreesToRadians = std::numbers::pi_v<float> / 180;
inline constexpr float RadiansToDegrees = 180 / std::numbers::pi_v<float>;

// --- Numbers ---

inline float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}

// The factor is clamped to [0, 1], as in every other interpolation here.
inline float Lerp(float from, float to, float factor) {
    return from + (to - from) * Clamp01(factor);
}

// The relative position of a value between two others, in [0, 1]; 0 if these are equal.
inline float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

// Moves towards the target by at most the given distance, never past it.
inline float MoveTowards(float current, float target, float maximum) {
    return std::abs(target - current) <= maximum ? target
                                                 : current + std::copysign(maximum, target - current);
}

// 0.5 becomes 0, 1.5 becomes 2.
inline float RoundHalfToEven(float value) {
    return std::nearbyint(value);
}

// The equivalent angle within [0, 360).
float WrapAngle(float degrees);

// The signed difference between two angles by the shorter way round, in (-180, 180].
float AngleDifference(float from, float to);

// Interpolates along the shorter way round.
float LerpAngle(float from, float to, float factor);

// --- Vectors ---

inline float Dot(const Vector2& a, const Vector2& b) {
    return glm::dot(a, b);
}

inline float Dot(const Vector3& a, const Vector3& b) {
    return glm::dot(a, b);
}

inline Vector3 Cross(const Vector3& a, const Vector3& b) {
    return glm::cross(a, b);
}

inline float Length(const Vector2& vector) {
    return glm::length(vector);
}

inline float Length(const Vector3& vector) {
    return glm::length(vector);
}

inline float LengthSquared(const Vector2& vector) {
    return glm::dot(vector, vector);
}

inline float LengthSquared(const Vector3& vector) {
    return glm::dot(vector, vector);
}

inline float Distance(const Vector2& a, const Vector2& b) {
    return glm::length(a - b);
}

inline float Distance(const Vector3& a, const Vector3& b) {
    return glm::length(a - b);
}

// The vector with length 1, or zero if it is shorter than 1e-5.
Vector2 Normalized(const Vector2& vector);
Vector3 Normalized(const Vector3& vector);

// The vector, shortened to the given length if it is longer.
Vector2 ClampLength(const Vector2& vector, float maximum);
Vector3 ClampLength(const Vector3& vector, float maximum);

inline Vector2 Lerp(const Vector2& from, const Vector2& to, float factor) {
    return from + (to - from) * Clamp01(factor);
}

inline Vector3 Lerp(const Vector3& from, const Vector3& to, float factor) {
    return from + (to - from) * Clamp01(factor);
}

// Interpolates the direction along the arc, and the length linearly.
Vector3 Slerp(const Vector3& from, const Vector3& to, float factor);

Vector2 MoveTowards(const Vector2& current, const Vector2& target, float maximum);
Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maximum);

// Projects the vector onto the plane through the origin with this normal. The normal need not have length 1.
Vector3 ProjectOnPlane(const Vector3& vector, const Vector3& normal);

// The angle between two directions, in [0, 180]; 0 if one of them is zero.
float Angle(const Vector3& from, const Vector3& to);

// The same angle with a sign. It is positive if the rotation about the axis has the direction that an
// increasing yaw has about Axis::Up.
float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis);

// --- Rotations ---

// The rotation that first rolls about z, then pitches about x, then yaws about y.
Quaternion FromEuler(const Vector3& degrees);

inline Quaternion FromEuler(float x, float y, float z) {
    return FromEuler(Vector3(x, y, z));
}

// The angles that FromEuler takes, each within [0, 360).
Vector3 ToEuler(const Quaternion& rotation);

// A rotation about an axis; the identity if the axis is zero.
Quaternion AngleAxis(float degrees, const Vector3& axis);

// The rotation that turns +z to the given direction, and +y as close to `up` as possible. The identity if the
// direction is zero.
Quaternion LookRotation(const Vector3& forward, const Vector3& up = Axis::Up);

// The rotation that turns one direction to another along the shortest arc.
Quaternion FromTo(const Vector3& from, const Vector3& to);

// Interpolates by the shorter way round.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor);

Quaternion Normalized(const Quaternion& rotation);

inline Quaternion Inverse(const Quaternion& rotation) {
    return glm::inverse(rotation);
}

// The angle between two rotations, in [0, 180].
float Angle(const Quaternion& from, const Quaternion& to);

// Rotates towards the target by at most this many degrees.
Quaternion RotateTowards(const Quaternion& current, const Quaternion& target, float maximumDegrees);

// Rotates a point about a pivot.
inline Vector3 RotateAbout(const Vector3& point, const Vector3& pivot, const Quaternion& rotation) {
    return pivot + rotation * (point - pivot);
}

// --- Matrices ---

// The matrix that first scales, then rotates, then moves.
Matrix4 PlacementMatrix(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

inline Vector3 TransformPoint(const Matrix4& matrix, const Vector3& point) {
    return Vector3(matrix * Vector4(point, 1));
}

inline Vector3 TransformVector(const Matrix4& matrix, const Vector3& vector) {
    return Vector3(matrix * Vector4(vector, 0));
}

// --- Shapes ---

struct Ray {
    Vector3 Origin;
    // Has length 1.
    Vector3 Direction = Axis::Forward;

    Vector3 At(float distance) const { return Origin + Direction * distance; }

    bool operator==(const Ray&) const = default;
};

// All points p with Dot(Normal, p) + Distance = 0.
struct Plane {
    Vector3 Normal = Axis::Up;
    float Distance = 0;

    static Plane Through(const Vector3& point, const Vector3& normal);

    // Positive on the side that the normal points to.
    float DistanceTo(const Vector3& point) const { return Dot(Normal, point) + Distance; }

    // The distance along the ray to the plane; none if the ray is parallel to the plane or points away from
    // it.
    std::optional<float> Hit(const Ray& ray) const;

    bool operator==(const Plane&) const = default;
};

struct Rect {
    float X = 0;
    float Y = 0;
    float Width = 0;
    float Height = 0;

    static Rect Between(const Vector2& minimum, const Vector2& maximum) {
        return {minimum.x, minimum.y, maximum.x - minimum.x, maximum.y - minimum.y};
    }

    Vector2 Min() const { return {X, Y}; }

    Vector2 Max() const { return {X + Width, Y + Height}; }

    Vector2 Size() const { return {Width, Height}; }

    Vector2 Center() const { return {X + Width / 2, Y + Height / 2}; }

    // The lower edges belong to the rectangle, the upper ones do not.
    bool Contains(const Vector2& point) const {
        return point.x >= X && point.x < X + Width && point.y >= Y && point.y < Y + Height;
    }

    // Rectangles that only touch do not overlap.
    bool Overlaps(const Rect& other) const {
        return other.X < X + Width && X < other.X + other.Width && other.Y < Y + Height &&
               Y < other.Y + other.Height;
    }

    bool operator==(const Rect&) const = default;
};

// A box whose edges are parallel to the axes.
struct Bounds {
    Vector3 Center;
    // Half the size.
    Vector3 Extents;

    static Bounds Between(const Vector3& minimum, const Vector3& maximum) {
        return {(minimum + maximum) * 0.5f, (maximum - minimum) * 0.5f};
    }

    Vector3 Min() const { return Center - Extents; }

    Vector3 Max() const { return Center + Extents; }

    Vector3 Size() const { return Extents * 2.0f; }

    // Points on the faces belong to the box.
    bool Contains(const Vector3& point) const;
    bool Overlaps(const Bounds& other) const;

    // The point of the box that is nearest to the given one.
    Vector3 Nearest(const Vector3& point) const { return glm::clamp(point, Min(), Max()); }

    // Extends the box so that it contains the point.
    void Include(const Vector3& point);
    // Extends the box so that it contains the other box.
    void Include(const Bounds& other);

    // The smallest such box around this one after the transformation.
    Bounds Transformed(const Matrix4& matrix) const;

    bool operator==(const Bounds&) const = default;
};

// --- Colours ---

struct Color32;

// A colour with components from 0 to 1. The default is opaque black.
struct Color {
    float R = 0;
    float G = 0;
    float B = 0;
    float A = 1;

    static const Color White;
    static const Color Black;
    // Fully transparent black.
    static const Color Clear;

    constexpr Color() = default;

    constexpr Color(float r, float g, float b, float a = 1)
        : R(r)
        , G(g)
        , B(b)
        , A(a) {}

    Color(const Color32& bytes);

    Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }

    friend Color operator*(const Color& a, const Color& b) {
        return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A};
    }

    bool operator==(const Color&) const = default;
};

// A colour with one byte for each component.
struct Color32 {
    std::uint8_t R = 0;
    std::uint8_t G = 0;
    std::uint8_t B = 0;
    std::uint8_t A = 255;

    constexpr Color32() = default;

    constexpr Color32(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a = 255)
        : R(r)
        , G(g)
        , B(b)
        , A(a) {}

    // Clamps each component to [0, 1], then rounds half to even.
    Color32(const Color& color);

    bool operator==(const Color32&) const = default;
};

inline constexpr Color Color::White{1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0};
inline constexpr Color Color::Clear{0, 0, 0, 0};

Color Lerp(const Color& from, const Color& to, float factor);

}

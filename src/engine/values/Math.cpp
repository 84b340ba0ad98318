/*
 * Implements the geometry of vectors, rotations, planes, boxes and colors on top of GLM, with
 * angles in degrees. Normalized answers an input too short to have a direction with a zero vector
 * or the identity rotation. Functions such as FromTo, LookRotation and AngleAxis test for that
 * zero vector and fall back to a defined result instead of dividing by zero. The vector Slerp goes
 * through FromTo and the quaternion Slerp, so changes to these reach it as well.
 */
#include "engine/values/Math.h"

namespace Engine {

namespace {

constexpr float ShortestLength = 1e-5f;

template <class Vector>
Vector NormalizedVector(const Vector& vector) {
    const float length = glm::length(vector);
    return length > ShortestLength ? vector / length : Vector(0);
}

template <class Vector>
Vector ClampedVector(const Vector& vector, float maximum) {
    return LengthSquared(vector) > maximum * maximum ? Normalized(vector) * maximum : vector;
}

// Returns the target itself once it is within reach, so repeated steps neither overshoot nor stop
// just short of it. The test for zero matters with a negative maximum, which moves away from the
// target and would otherwise divide by zero.
template <class Vector>
Vector MovedVector(const Vector& current, const Vector& target, float maximum) {
    const Vector way = target - current;
    const float length = glm::length(way);
    return length <= maximum || length == 0 ? target : current + way / length * maximum;
}

// A direction at a right angle to this one.
Vector3 AnyPerpendicular(const Vector3& direction) {
    const Vector3 side = Cross(Axis::Up, direction);
    // The cross product vanishes for a direction that points straight up or down; the right axis
    // is perpendicular then.
    return LengthSquared(side) > 1e-6f ? Normalized(side) : Axis::Right;
}

// Clamps first, because converting a float outside the range of the byte is undefined. 0.5 gives
// 127.5 and rounds to the even 128.
std::uint8_t ToByte(float part) {
    return static_cast<std::uint8_t>(RoundHalfToEven(Clamp01(part) * 255));
}

}

float WrapAngle(float degrees) {
    float wrapped = std::fmod(degrees, 360.0f);
    if (wrapped < 0)
        wrapped += 360;
    // A tiny negative angle rounds up to the full turn; adding zero turns -0 into 0.
    return wrapped >= 360 ? 0 : wrapped + 0.0f;
}

// The short way round, above -180 and up to 180: from 350 to 10 the difference of -340 wraps to
// 20, and from 10 to 350 it is -20.
float AngleDifference(float from, float to) {
    const float difference = WrapAngle(to - from);
    return difference > 180 ? difference - 360 : difference;
}

// The result is not wrapped: from 350 to 10 it ends at 370.
float LerpAngle(float from, float to, float factor) {
    return from + AngleDifference(from, to) * Clamp01(factor);
}

Vector2 Normalized(const Vector2& vector) {
    return NormalizedVector(vector);
}

Vector3 Normalized(const Vector3& vector) {
    return NormalizedVector(vector);
}

Vector2 ClampLength(const Vector2& vector, float maximum) {
    return ClampedVector(vector, maximum);
}

Vector3 ClampLength(const Vector3& vector, float maximum) {
    return ClampedVector(vector, maximum);
}

// Turns the direction and interpolates the length separately, so halfway between lengths 2 and 4
// the length is 3. Without a direction at either end only a straight interpolation is possible.
Vector3 Slerp(const Vector3& from, const Vector3& to, float factor) {
    const Vector3 start = Normalized(from);
    const Vector3 end = Normalized(to);
    if (start == Vector3(0) || end == Vector3(0))
        return Lerp(from, to, factor);
    const Quaternion turn = Slerp(Quaternion(), FromTo(start, end), factor);
    return turn * start * Lerp(Length(from), Length(to), factor);
}

Vector2 MoveTowards(const Vector2& current, const Vector2& target, float maximum) {
    return MovedVector(current, target, maximum);
}

Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maximum) {
    return MovedVector(current, target, maximum);
}

Vector3 ProjectOnPlane(const Vector3& vector, const Vector3& normal) {
    const float squared = LengthSquared(normal);
    // Dividing by the squared length allows a normal of any length; a zero normal leaves the
    // vector unchanged.
    return squared > 0 ? vector - normal * (Dot(vector, normal) / squared) : vector;
}

float Angle(const Vector3& from, const Vector3& to) {
    // The arc tangent stays exact for small angles, where the arc cosine does not.
    return std::atan2(Length(Cross(from, to)), Dot(from, to)) * RadiansToDegrees;
}

// The angle itself is 0 to 180; the axis only decides the sign, so its length does not matter.
float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis) {
    return std::copysign(Angle(from, to), Dot(axis, Cross(from, to)));
}

Quaternion FromEuler(const Vector3& degrees) {
    // The rightmost factor acts first: z, then x, then y. ToEuler relies on this order.
    return AngleAxis(degrees.y, Axis::Up) * AngleAxis(degrees.x, Axis::Right) *
           AngleAxis(degrees.z, Axis::Forward);
}

Vector3 ToEuler(const Quaternion& rotation) {
    // The columns of the matrix are the directions into which the rotation turns the three axes.
    const glm::mat3 axes = glm::mat3_cast(Normalized(rotation));
    const Vector3& right = axes[0];
    const Vector3& up = axes[1];
    const Vector3& forward = axes[2];

    // The second argument is never negative, so the pitch stays between -90 and 90 until it is
    // wrapped below, where -10 becomes 350.
    const float pitch = std::atan2(-forward.y, std::hypot(forward.x, forward.z));
    float yaw = std::atan2(forward.x, forward.z);
    float roll = std::atan2(right.y, up.y);
    // If the rotation looks straight up or down, yaw and roll have the same axis: all of the angle is
    // returned as yaw.
    if (std::hypot(forward.x, forward.z) < 1e-4f) {
        yaw = std::atan2(-right.z, right.x);
        roll = 0;
    }
    return {WrapAngle(pitch * RadiansToDegrees), WrapAngle(yaw * RadiansToDegrees),
        WrapAngle(roll * RadiansToDegrees)};
}

Quaternion AngleAxis(float degrees, const Vector3& axis) {
    const Vector3 direction = Normalized(axis);
    return direction == Vector3(0) ? Quaternion() : glm::angleAxis(degrees * DegreesToRadians, direction);
}

Quaternion LookRotation(const Vector3& forward, const Vector3& up) {
    const Vector3 direction = Normalized(forward);
    if (direction == Vector3(0))
        return {};
    const Vector3 right = Normalized(Cross(up, direction));
    // The up vector is zero or parallel to the direction and cannot fix the roll, so the shortest
    // turn is taken.
    if (right == Vector3(0))
        return FromTo(Axis::Forward, direction);
    // The second cross product gives an up axis at right angles to the others, so the given one
    // need not be perpendicular.
    return Normalized(glm::quat_cast(glm::mat3(right, Cross(direction, right), direction)));
}

Quaternion FromTo(const Vector3& from, const Vector3& to) {
    const Vector3 start = Normalized(from);
    const Vector3 end = Normalized(to);
    if (start == Vector3(0) || end == Vector3(0))
        return {};
    const float cosine = Dot(start, end);
    // For opposite directions the cross product and 1 + cosine both vanish, and each perpendicular
    // axis gives a valid half turn.
    if (cosine < -1 + 1e-6f)
        return AngleAxis(180, AnyPerpendicular(start));
    const Vector3 axis = Cross(start, end);
    // Normalizing this gives the quaternion of the half angle without trigonometry. At 90 degrees
    // it is 1 and an axis of length 1, so the real part becomes 0.707, the cosine of 45 degrees.
    return Normalized(Quaternion(1 + cosine, axis.x, axis.y, axis.z));
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor) {
    return Normalized(glm::slerp(from, to, Clamp01(factor)));
}

Quaternion Normalized(const Quaternion& rotation) {
    const float length = glm::length(rotation);
    return length > ShortestLength ? rotation / length : Quaternion();
}

float Angle(const Quaternion& from, const Quaternion& to) {
    const Quaternion turn = Inverse(from) * to;
    // A quaternion holds half the angle, hence the 2. It means the same rotation as its negative,
    // so the absolute value picks the turn of at most 180 degrees.
    return 2 * std::atan2(Length(Vector3(turn.x, turn.y, turn.z)), std::abs(turn.w)) * RadiansToDegrees;
}

Quaternion RotateTowards(const Quaternion& current, const Quaternion& target, float maximumDegrees) {
    const float angle = Angle(current, target);
    // With a maximum of at least 0, equal rotations return here before the division. An angle of
    // 90 with a maximum of 30 gives the factor 1/3.
    return angle <= maximumDegrees ? target : Slerp(current, target, maximumDegrees / angle);
}

Matrix4 PlacementMatrix(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    // Scales along the object's own axes first, then rotates, then moves.
    return {Vector4(axes[0] * scale.x, 0), Vector4(axes[1] * scale.y, 0), Vector4(axes[2] * scale.z, 0),
        Vector4(position, 1)};
}

Plane Plane::Through(const Vector3& point, const Vector3& normal) {
    const Vector3 direction = Normalized(normal);
    return {direction, -Dot(direction, point)};
}

std::optional<float> Plane::Hit(const Ray& ray) const {
    // How much nearer the plane comes per unit of the ray. It is negative for a ray along the
    // normal, so a plane can be hit from both sides; near zero the ray runs parallel.
    const float approach = -Dot(Normal, ray.Direction);
    if (std::abs(approach) < 1e-6f)
        return {};
    const float distance = DistanceTo(ray.Origin) / approach;
    // A negative distance lies behind the origin.
    return distance >= 0 ? std::optional(distance) : std::nullopt;
}

// Points on the surface count as inside.
bool Bounds::Contains(const Vector3& point) const {
    return glm::all(glm::lessThanEqual(glm::abs(point - Center), Extents));
}

bool Bounds::Overlaps(const Bounds& other) const {
    return glm::all(glm::lessThanEqual(glm::abs(other.Center - Center), Extents + other.Extents));
}

void Bounds::Include(const Vector3& point) {
    *this = Between(glm::min(Min(), point), glm::max(Max(), point));
}

void Bounds::Include(const Bounds& other) {
    *this = Between(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
}

// The result encloses the transformed box but stays aligned to the axes, so it may be larger. The
// absolute values add up the farthest reach of the three edges: a cube with extents of 1, turned
// by 45 degrees about one axis, reaches 1.41 along the other two.
Bounds Bounds::Transformed(const Matrix4& matrix) const {
    return {TransformPoint(matrix, Center), glm::abs(Vector3(matrix[0])) * Extents.x +
                                                glm::abs(Vector3(matrix[1])) * Extents.y +
                                                glm::abs(Vector3(matrix[2])) * Extents.z};
}

Color::Color(const Color32& bytes)
    : R(bytes.R / 255.0f)
    , G(bytes.G / 255.0f)
    , B(bytes.B / 255.0f)
    , A(bytes.A / 255.0f) {}

Color32::Color32(const Color& color)
    : R(ToByte(color.R))
    , G(ToByte(color.G))
    , B(ToByte(color.B))
    , A(ToByte(color.A)) {}

Color Lerp(const Color& from, const Color& to, float factor) {
    const float t = Clamp01(factor);
    return {from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t,
        from.A + (to.A - from.A) * t};
}

}

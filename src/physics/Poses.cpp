/*
 * Converts poses between the engine and Bullet and holds the small comparisons and filters that
 * the physics sources share.
 */
#include "physics/Poses.h"

namespace Engine::Detail {

btTransform ToTransform(const Pose& pose) {
    return btTransform(ToBullet(pose.Rotation), ToBullet(pose.Position));
}

Pose WorldPose(const Transform& transform) {
    return {transform.Position(), transform.Rotation()};
}

Vector3 WorldScaleOf(const Transform& transform) {
    const glm::mat3 world(transform.WorldMatrix());
    const glm::mat3 axes = glm::mat3_cast(transform.Rotation());
    Vector3 scale = transform.WorldScale();
    // Takes the sign from the matrix: an x column of (-2, 0, 0) against a rotated axis of (1, 0,
    // 0) gives -2.
    for (int axis = 0; axis < 3; ++axis)
        scale[axis] = std::copysign(scale[axis], Dot(world[axis], axes[axis]));
    return scale;
}

bool AreNear(const Vector3& a, const Vector3& b, float tolerance) {
    const Vector3 difference = glm::abs(a - b);
    return std::max({difference.x, difference.y, difference.z}) <= tolerance;
}

bool AreNear(const Quaternion& a, const Quaternion& b) {
    // The dot product accepts a quaternion and its negative as equal. Floats just below 1 are
    // about 6e-8 apart, so rounding can fail that test; the comparison by component catches such
    // cases.
    return 1 - std::abs(glm::dot(a, b)) < 1e-9f || std::max({std::abs(a.x - b.x), std::abs(a.y - b.y),
                                                       std::abs(a.z - b.z), std::abs(a.w - b.w)}) < 2e-6f;
}

Vector3 WithoutFrozen(const Vector3& vector, const FrozenAxes& frozen) {
    return {frozen.X ? 0 : vector.x, frozen.Y ? 0 : vector.y, frozen.Z ? 0 : vector.z};
}

bool IsSolid(const ColliderState& state) {
    // Callers rely on the check for null and use Shape directly afterwards.
    return state.Shape && !state.Collider.IsTrigger();
}

}

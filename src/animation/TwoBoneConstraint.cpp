#include "animation/TwoBoneConstraint.h"

#include "animation/Skeleton.h"
#include "engine/core/Error.h"

namespace Engine {

namespace {

// The angle between two sides of a triangle with three known sides, in degrees.
float AngleBetween(float side, float otherSide, float opposite) {
    const float cosine =
        (side * side + otherSide * otherSide - opposite * opposite) / std::max(2 * side * otherSide, 1e-6f);
    return std::acos(std::clamp(cosine, -1.0f, 1.0f)) * RadiansToDegrees;
}

// The part of a vector that is perpendicular to a direction of length 1.
Vector3 Across(const Vector3& vector, const Vector3& direction) {
    return vector - direction * Dot(vector, direction);
}

void Turn(Transform& bone, const Quaternion& turn) {
    bone.SetRotation(turn * bone.Rotation());
}

}

void TwoBoneConstraint::Apply() {
    SceneNode* const middleNode = _tip->Node().Parent();
    SceneNode* const upperNode = middleNode ? middleNode->Parent() : nullptr;
    if (!upperNode)
        throw InvalidOperationError("A limb needs two bones above its tip.");
    Engine::Transform& upper = upperNode->Transform();
    Engine::Transform& middle = middleNode->Transform();
    Skeleton& skeleton = Skeleton::GetOrAddAbove(upper);
    for (Engine::Transform* const bone : {&upper, &middle, _tip.Get()}) {
        if (!skeleton.Include(*bone))
            return;
    }

    const Vector3 shoulder = upper.Position();
    const Vector3 elbow = middle.Position();
    const Vector3 hand = _tip->Position();
    const Vector3 target = Lerp(hand, Target()->Position(), Weight());
    const Quaternion rotation = Slerp(_tip->Rotation(), Target()->Rotation(), Weight());

    // First the elbow bends until the hand is as far from the shoulder as the target.
    const float upperLength = Distance(shoulder, elbow);
    const float lowerLength = Distance(elbow, hand);
    const float angle = AngleBetween(upperLength, lowerLength, Distance(shoulder, hand));
    const float wanted = AngleBetween(upperLength, lowerLength, Distance(shoulder, target));
    Vector3 axis = Cross(shoulder - elbow, hand - elbow);
    if (LengthSquared(axis) < 1e-8f && _hint) // a straight arm bends towards the hint
        axis = Cross(shoulder - _hint->Position(), hand - _hint->Position());
    if (LengthSquared(axis) < 1e-8f)
        axis = upper.Right();
    Turn(middle, AngleAxis(wanted - angle, axis));

    // Then the whole arm turns until the hand is at the target.
    Turn(upper, FromTo(_tip->Position() - shoulder, target - shoulder));

    // Last the arm rolls about the line from shoulder to hand until the elbow points to the hint.
    const Vector3 line = Normalized(_tip->Position() - shoulder);
    if (_hint) {
        const Vector3 from = Across(middle.Position() - shoulder, line);
        const Vector3 to = Across(_hint->Position() - shoulder, line);
        const float roll = std::atan2(Dot(Cross(from, to), line), Dot(from, to));
        if (Length(from) > 1e-4f && Length(to) > 1e-4f)
            Turn(upper, AngleAxis(roll * RadiansToDegrees * Weight(), line));
    }
    _tip->SetRotation(rotation);
}

}

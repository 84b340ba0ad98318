#include "content/avatar/Anatomy.h"

#include "engine/values/TypeName.h"
#include "sculpting/Fields.h"

namespace Content::Avatar {

using namespace Engine;
using Sculpting::SmoothStep;

namespace {

constexpr Vector3 Hip(0.115f, 0.92f, 0);
constexpr Vector3 Knee(0.175f, 0.503f, 0.012f);
constexpr Vector3 Ankle(0.23f, ModelGround + 0.125f, -0.012f);
constexpr Vector3 Toe(0.24f, ModelGround + 0.045f, 0.125f);
constexpr Vector3 Collar(0.05f, 1.43f, 0);
constexpr Vector3 Shoulder(0.185f, 1.42f, -0.01f);
constexpr float ArmAngle = 35;
constexpr float UpperArm = 0.285f;
constexpr float LowerArm = 0.27f;
constexpr float Palm = 0.1f;

struct Joint {
    std::optional<Bone> Parent;
    Vector3 Point;
    // The bone's rotation in the bind pose, relative to the rest pose.
    Quaternion Turn{1, 0, 0, 0};
};

Joint LimbJoint(Bone parent, const Vector3& point, const Vector3& way) {
    return {parent, point, FromTo(-Axis::Up, way)};
}

using Joints = std::array<Joint, BoneCount>;

void AddSide(Joints& joints, float side, Bone shoulder, Bone thigh) {
    const auto at = [&](Bone first, int next) -> Joint& {
        return joints[Number(first) + static_cast<std::size_t>(next)];
    };
    const auto bone = [](Bone first, int next) { return static_cast<Bone>(static_cast<int>(first) + next); };
    const Vector3 out(side, 1, 1);
    const Vector3 down =
        Vector3(std::sin(ArmAngle * DegreesToRadians), -std::cos(ArmAngle * DegreesToRadians), 0);
    at(shoulder, 0) = {Bone::Chest, Collar * out};
    at(shoulder, 1) = LimbJoint(shoulder, Shoulder * out, down * out);
    at(shoulder, 2) = LimbJoint(bone(shoulder, 1), (Shoulder + down * UpperArm) * out, down * out);
    at(shoulder, 3) =
        LimbJoint(bone(shoulder, 2), (Shoulder + down * (UpperArm + LowerArm)) * out, down * out);
    at(shoulder, 4) =
        LimbJoint(bone(shoulder, 3), (Shoulder + down * (UpperArm + LowerArm + Palm)) * out, down * out);
    at(thigh, 0) = LimbJoint(Bone::Hips, Hip * out, (Knee - Hip) * out);
    at(thigh, 1) = LimbJoint(thigh, Knee * out, (Ankle - Knee) * out);
    at(thigh, 2) = {bone(thigh, 1), Ankle * out};
    at(thigh, 3) = {bone(thigh, 2), Toe * out};
}

Joints MakeJoints() {
    Joints joints;
    const auto at = [&](Bone bone) -> Joint& { return joints[Number(bone)]; };
    at(Bone::Hips) = {std::nullopt, {0, 0.98f, 0}};
    at(Bone::Spine) = {Bone::Hips, {0, 1.1f, 0}};
    at(Bone::Chest) = {Bone::Spine, {0, 1.26f, 0}};
    at(Bone::Neck) = {Bone::Chest, {0, 1.49f, -0.012f}};
    at(Bone::Head) = {Bone::Neck, {0, 1.58f, 0}};
    at(Bone::Eyes) = {Bone::Head, {0, 1.875f, 0.24f}};
    at(Bone::LeftLid) = {Bone::Head, {-0.128f, 1.875f, 0.24f}};
    at(Bone::RightLid) = {Bone::Head, {0.128f, 1.875f, 0.24f}};
    at(Bone::LeftBrow) = {Bone::Head, {-0.135f, 1.995f, 0.27f}};
    at(Bone::RightBrow) = {Bone::Head, {0.135f, 1.995f, 0.27f}};
    at(Bone::Mouth) = {Bone::Head, {0, 1.71f, 0.27f}};
    AddSide(joints, -1, Bone::LeftShoulder, Bone::LeftThigh);
    AddSide(joints, 1, Bone::RightShoulder, Bone::RightThigh);
    return joints;
}

const Joint& JointOf(Bone bone) {
    static const Joints joints = MakeJoints();
    return joints[Number(bone)];
}

// Signed distance of the point beyond the second joint, measured along the line from the first joint to it.
float Beyond(Bone from, Bone to, const Vector3& point) {
    const Vector3 start = JointOf(from).Point;
    const Vector3 end = JointOf(to).Point;
    return Dot(point - end, Normalized(end - start));
}

}

std::string_view NameOf(Bone bone) {
    static const auto names = [] {
        std::array<std::string, BoneCount> all;
        for (std::size_t i = 0; i < BoneCount; ++i)
            all[i] = EnumeratorName(static_cast<Bone>(i));
        return all;
    }();
    return names[Number(bone)];
}

std::string PathOf(Bone bone) {
    const std::optional<Bone> parent = ParentOf(bone);
    return (parent ? PathOf(*parent) + "/" : "") + std::string(NameOf(bone));
}

std::optional<Bone> ParentOf(Bone bone) {
    return JointOf(bone).Parent;
}

const Matrix4& BindPoseOf(Bone bone) {
    static const auto places = [] {
        std::array<Matrix4, BoneCount> all;
        for (std::size_t i = 0; i < BoneCount; ++i) {
            const Joint& joint = JointOf(static_cast<Bone>(i));
            all[i] = PlacementMatrix(joint.Point, joint.Turn, Vector3(1));
        }
        return all;
    }();
    return places[Number(bone)];
}

Vector3 RestPointOf(Bone bone) {
    const Joint& joint = JointOf(bone);
    if (!joint.Parent) {
        // The hips are as high as straight legs reach.
        const float legs = Distance(Hip, Knee) + Distance(Knee, Ankle) + Ankle.y - ModelGround;
        return {joint.Point.x, joint.Point.y - Hip.y + legs, joint.Point.z};
    }
    const Joint& parent = JointOf(*joint.Parent);
    return Inverse(parent.Turn) * (joint.Point - parent.Point);
}

float DistanceAlongArm(const Vector3& point) {
    const Vector3 shoulder = BindPointOf(Bone::RightArm);
    const Vector3 way = Normalized(BindPointOf(Bone::RightHand) - shoulder);
    return Dot(Vector3(std::abs(point.x), point.y, point.z) - shoulder, way);
}

float ArmRegion(const Vector3& point) {
    return 0.19f + (1.42f - point.y) * 0.28f - std::abs(point.x);
}

BoneWeight WeightsAt(const Vector3& point) {
    std::array<float, BoneCount> shares{};
    const auto give = [&](Bone bone, float share) { shares[Number(bone)] += share; };
    const bool isRight = point.x >= 0;
    const auto onSide = [&](Bone left) {
        const int gap = static_cast<int>(Bone::RightShoulder) - static_cast<int>(Bone::LeftShoulder);
        const int legGap = static_cast<int>(Bone::RightThigh) - static_cast<int>(Bone::LeftThigh);
        return !isRight ? left
                        : static_cast<Bone>(static_cast<int>(left) + (left < Bone::LeftThigh ? gap : legGap));
    };

    const Bone arm = onSide(Bone::LeftArm);
    const Bone forearm = onSide(Bone::LeftForearm);
    const Bone hand = onSide(Bone::LeftHand);
    const Bone fingers = onSide(Bone::LeftFingers);
    // At the shoulder, the weights blend smoothly from arm to trunk. Further down the transition is narrow,
    // since cloth belongs to either the arm or the trunk.
    const float reach = Lerp(0.02f, 0.06f, SmoothStep(1.15f, 1.35f, point.y));
    const float armShare = SmoothStep(reach, -reach, ArmRegion(point)) * SmoothStep(0.6f, 0.64f, point.y) *
                           SmoothStep(1.62f, 1.5f, point.y);
    float rest = 1 - armShare;
    const float lower = SmoothStep(-0.06f, 0.06f, Beyond(arm, forearm, point));
    const float end = SmoothStep(-0.035f, 0.035f, Beyond(forearm, hand, point));
    const float tips = SmoothStep(-0.03f, 0.03f, Beyond(hand, fingers, point));
    give(arm, armShare * (1 - lower));
    give(forearm, armShare * lower * (1 - end));
    give(hand, armShare * end * (1 - tips));
    give(fingers, armShare * end * tips);

    const float legs = rest * SmoothStep(Hip.y + 0.07f, Hip.y - 0.11f, point.y);
    const float right = SmoothStep(-0.05f, 0.05f, point.x);
    const float shin = SmoothStep(-0.07f, 0.07f, Knee.y - point.y);
    const float foot = SmoothStep(-0.03f, 0.04f, Ankle.y - point.y + std::max(point.z - 0.03f, 0.0f) * 0.8f);
    const float toes = SmoothStep(-0.03f, 0.03f, point.z - Toe.z);
    for (const auto& [thigh, share] :
        {std::pair(Bone::LeftThigh, 1 - right), std::pair(Bone::RightThigh, right)}) {
        const auto next = [first = thigh](
                              int bones) { return static_cast<Bone>(static_cast<int>(first) + bones); };
        give(thigh, legs * share * (1 - shin));
        give(next(1), legs * share * shin * (1 - foot));
        give(next(2), legs * share * shin * foot * (1 - toes));
        give(next(3), legs * share * shin * foot * toes);
    }
    rest -= legs;

    const float spine = SmoothStep(1.02f, 1.16f, point.y);
    const float chest = SmoothStep(1.18f, 1.34f, point.y);
    const float neck = SmoothStep(1.47f, 1.53f, point.y);
    const float head = SmoothStep(1.53f, 1.59f, point.y);
    const float shoulder =
        SmoothStep(0.06f, 0.2f, std::abs(point.x)) * SmoothStep(1.3f, 1.45f, point.y) * 0.7f;
    give(Bone::Hips, rest * (1 - spine));
    give(Bone::Spine, rest * spine * (1 - chest));
    give(Bone::Chest, rest * chest * (1 - neck) * (1 - shoulder));
    give(onSide(Bone::LeftShoulder), rest * chest * (1 - neck) * shoulder);
    give(Bone::Neck, rest * neck * (1 - head));
    give(Bone::Head, rest * head);

    // A vertex can follow four bones: those with the largest shares.
    std::array<std::uint16_t, BoneCount> order;
    for (std::size_t i = 0; i < BoneCount; ++i)
        order[i] = static_cast<std::uint16_t>(i);
    std::ranges::partial_sort(
        order, order.begin() + 4, std::ranges::greater(), [&](std::uint16_t bone) { return shares[bone]; });
    BoneWeight weight;
    float sum = 0;
    for (std::size_t i = 0; i < 4; ++i)
        sum += shares[order[i]];
    for (std::size_t i = 0; i < 4; ++i) {
        if (shares[order[i]] > 0) {
            weight.Bones[i] = order[i];
            weight.Weights[i] = shares[order[i]] / sum;
        }
    }
    return weight;
}

}

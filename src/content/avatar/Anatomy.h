#pragma once

#include "engine/graphics/Mesh.h"

#include <array>
#include <string>
#include <string_view>

// The skeleton of people. Sizes are in a figure's own units, before FigureScale. A figure looks along +z, and
// its right side is at +x.
namespace Content::Avatar {

// The scale of figures in the world, where they are about 1.7 units tall.
inline constexpr float FigureScale = 0.7f;

enum class Bone : std::uint8_t {
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    Eyes,
    LeftLid,
    RightLid,
    LeftBrow,
    RightBrow,
    Mouth,
    LeftShoulder,
    LeftArm,
    LeftForearm,
    LeftHand,
    LeftFingers,
    RightShoulder,
    RightArm,
    RightForearm,
    RightHand,
    RightFingers,
    LeftThigh,
    LeftShin,
    LeftFoot,
    LeftToes,
    RightThigh,
    RightShin,
    RightFoot,
    RightToes
};

inline constexpr std::size_t BoneCount = 29;

inline constexpr std::size_t Number(Bone bone) {
    return static_cast<std::size_t>(bone);
}

// The name of the bone's object.
std::string_view NameOf(Bone bone);

// The path to the bone's object from that of the figure, as in "Hips/Spine".
std::string PathOf(Bone bone);

// The parent bone; none for the hips.
std::optional<Bone> ParentOf(Bone bone);

// Height of the ground in the bind pose.
inline constexpr float ModelGround = -0.05f;

// The bone's matrix in the bind pose, in which bodies and clothes are modelled. Arms and legs are spread a
// little, so that blended fields do not merge them.
const Engine::Matrix4& BindPoseOf(Bone bone);

inline Engine::Vector3 BindPointOf(Bone bone) {
    return Engine::Vector3(BindPoseOf(bone)[3]);
}

// The bone's position relative to its parent in the rest pose: standing at ease with the arms down. No bone
// is rotated then, so arms and legs of both sides swing forward by a rotation about x.
Engine::Vector3 RestPointOf(Bone bone);

// Distance of a point from the shoulder, measured along the arm on its side.
float DistanceAlongArm(const Engine::Vector3& point);

// A field that separates the arms from the trunk: negative on the side of the arms.
float ArmRegion(const Engine::Vector3& point);

// The skinning weights for a point of the body in the bind pose. Clothes use them, too, and so follow the
// skin.
Engine::BoneWeight WeightsAt(const Engine::Vector3& point);

// Skinning weights that follow only this bone.
inline Engine::BoneWeight WeightedTo(Bone bone) {
    return {{static_cast<std::uint16_t>(bone)}, {1}};
}

}

#pragma once

#include "engine/graphics/Mesh.h"

#include <array>
#include <string>
#include <string_view>

// Where the bones of people are. Sizes are a figure's own units, which are smaller than the world's. A figure
// looks along +z, and its right side is at +x.
namespace Content::Avatar {

// What people are scaled by in the world: so they are about 1.7 units tall.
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

// Its object's name.
std::string_view NameOf(Bone bone);

// The way to its object from that of the figure, as in "Hips/Spine".
std::string PathOf(Bone bone);

// None for the hips.
std::optional<Bone> ParentOf(Bone bone);

// Where the ground is while the body is modelled.
inline constexpr float ModelGround = -0.05f;

// Where a bone is while the body is modelled, with the arms and legs spread a little: so that nothing melts
// together that belongs apart.
const Engine::Matrix4& ModelPlaceOf(Bone bone);

inline Engine::Vector3 ModelPointOf(Bone bone) {
    return Engine::Vector3(ModelPlaceOf(bone)[3]);
}

// Where it is within its parent when the figure stands at ease, arms down. Nothing is turned then: so an arm
// or a leg swings forward by a turn about x, whichever side it is on.
Engine::Vector3 RestPointOf(Bone bone);

// How far a point is along the arm on its side, from the shoulder.
float AlongArm(const Engine::Vector3& point);

// Negative where the arms are, beside the rest of the body.
float BesideTrunk(const Engine::Vector3& point);

// Which bones move what lies at this point of the modelled body. Cloth near the skin follows it.
Engine::BoneWeight WeightsAt(const Engine::Vector3& point);

inline Engine::BoneWeight Only(Bone bone) {
    return {{static_cast<std::uint16_t>(bone)}, {1}};
}

}

#pragma once

#include "animation/AnimationClip.h"
#include "content/avatar/Anatomy.h"

#include <functional>

namespace Content::Avatar {

enum class Side { Left, Right };

// The sign of x on that side.
inline float SignOf(Side side) {
    return side == Side::Left ? -1.0f : 1.0f;
}

// A pose: rotations, offsets and scales of the bones relative to the rest pose. Rotations are in degrees
// about x, y and z. A positive x swings a limb back; a positive y turns the head to the right.
class Pose {
public:
    Pose();

    // Set the rotation, the offset and the scale of a bone.
    Pose& Turn(Bone bone, float x, float y = 0, float z = 0);
    Pose& Move(Bone bone, const Engine::Vector3& by);
    Pose& Stretch(Bone bone, const Engine::Vector3& by);

    // Poses an arm by how far it is swung forward and held away from the body, how far the elbow is bent, and
    // how far the upper arm is turned inwards.
    Pose& Arm(Side side, float forward, float out, float elbow, float inwards = 0);
    // Poses a hand by how far it is bent towards its palm and how far the fingers are closed.
    Pose& Hand(Side side, float bend, float fingers);
    // Poses a leg by how far the thigh is swung forward and held to the side, and how far the knee is bent.
    Pose& Leg(Side side, float forward, float out, float knee);

    struct Footing {
        // Offset from the foot's place in the rest pose; y is the height of its lowest point.
        Engine::Vector3 Place{0};
        // Angle by which the heel is raised above the toes; if negative, the toes are raised above the heel.
        float Heel = 0;
        float Outwards = 0;
        // Angle by which the knee points outwards.
        float KneeOut = 0;
    };

    // Places a foot by inverse kinematics, which sets the rotations of the leg's bones. Pose the hips before
    // this.
    Pose& PlaceFoot(Side side, const Footing& footing);

    const Engine::Quaternion& TurnOf(Bone bone) const { return _turns[Number(bone)]; }

    const Engine::Vector3& MoveOf(Bone bone) const { return _moves[Number(bone)]; }

    const Engine::Vector3& StretchOf(Bone bone) const { return _stretches[Number(bone)]; }

private:
    std::array<Engine::Quaternion, BoneCount> _turns;
    std::array<Engine::Vector3, BoneCount> _moves{};
    std::array<Engine::Vector3, BoneCount> _stretches;
};

// Fills a clip with keyframes sampled from `poseAt`, whose time goes from 0 to 1. Bones that keep their rest
// pose get no curves.
void Animate(Engine::AnimationClip& clip, float seconds, bool isLooping, int keys,
    const std::function<Pose(float time)>& poseAt);

// A key pose and its time in the clip.
struct PoseKey {
    float Seconds;
    Pose Held;
};

// Fills a clip with a few key poses, between which it interpolates smoothly.
void Animate(Engine::AnimationClip& clip, const std::vector<PoseKey>& keys, bool isLooping = false);

}

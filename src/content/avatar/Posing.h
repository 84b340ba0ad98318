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

// How a figure holds itself at one moment, told from where it stands at ease. Turns are in degrees about x,
// y and z: a limb swings back by a positive x, a head turns right by a positive y.
class Pose {
public:
    Pose();

    Pose& Turn(Bone bone, float x, float y = 0, float z = 0);
    Pose& Move(Bone bone, const Engine::Vector3& by);
    Pose& Stretch(Bone bone, const Engine::Vector3& by);

    // How far an upper arm is swung forward and held away from the body, how far it is turned inwards, and
    // how far the elbow is bent.
    Pose& Arm(Side side, float forward, float out, float elbow, float inwards = 0);
    // How far the hand is bent towards its palm, and how far the fingers are closed.
    Pose& Hand(Side side, float bend, float fingers);
    // How far a thigh is swung forward and held away from the other one, and how far the knee is bent.
    Pose& Leg(Side side, float forward, float out, float knee);

    struct Footing {
        // From where the foot stands at ease; y is how high its lowest point is.
        Engine::Vector3 Place{0};
        // How far the heel is raised above the toes; below 0, the toes above the heel.
        float Heel = 0;
        float Outwards = 0;
        // How far the knee points to the side.
        float KneeOut = 0;
    };

    // Puts a foot onto the ground, wherever the hips are, which come first.
    Pose& Stand(Side side, const Footing& footing);

    const Engine::Quaternion& TurnOf(Bone bone) const { return _turns[Number(bone)]; }

    const Engine::Vector3& MoveOf(Bone bone) const { return _moves[Number(bone)]; }

    const Engine::Vector3& StretchOf(Bone bone) const { return _stretches[Number(bone)]; }

private:
    std::array<Engine::Quaternion, BoneCount> _turns;
    std::array<Engine::Vector3, BoneCount> _moves{};
    std::array<Engine::Vector3, BoneCount> _stretches;
};

// Fills a clip with the poses that the function has for the time from 0 to 1. Bones that stay at ease all the
// time are left out.
void Animate(Engine::AnimationClip& clip, float seconds, bool isLooping, int keys,
    const std::function<Pose(float time)>& poseAt);

// The same with a few poses, and smooth ways between them.
struct PoseKey {
    float Seconds;
    Pose Held;
};

void Animate(Engine::AnimationClip& clip, const std::vector<PoseKey>& keys, bool isLooping = false);

}

#pragma once

#include "content/avatar/Posing.h"

namespace Content::Avatar {

// The parameters of a walk or run cycle. A figure moves at other speeds with the same clip, played faster or
// slower. Lengths are in the figure's units, angles in degrees.
struct Gait {
    // Speed over the ground, in world units per second.
    float Speed = 2;
    // Duration of the cycle (two steps) at that speed, in seconds.
    float Length = 0.62f;
    // Share of the cycle for which each foot touches the ground, up to a half.
    float Contact = 0.42f;
    // Height to which the feet are lifted, and the angle by which the heel rises behind.
    float Lift = 0.14f;
    float Kick = 55;
    // Offset of the feet to the side, and the angle by which they point outwards.
    float Width = -0.02f;
    float Outwards = 4;
    // How far the hips are lowered, how far they move up and down and from side to side, and how far they
    // turn and tilt.
    float Crouch = 0.045f;
    float Bounce = -0.018f;
    float Sway = 0.02f;
    float Twist = 7;
    float Roll = 4;
    // How far the trunk leans forward, and how far it turns against the hips.
    float Lean = 5;
    float CounterTwist = 12;
    // Swing of the arms around ArmForward, their distance from the body, the bend of the elbow, and how much
    // the bend changes with the swing.
    float ArmSwing = 28;
    float ArmForward = 2;
    float ArmOut = 12;
    float Elbow = 22;
    float ElbowSwing = 14;
};

// Fills a clip with the keyframes of the gait. The clip raises OnLeftStep and OnRightStep when a foot touches
// the ground.
void Animate(Engine::AnimationClip& clip, const Gait& gait);

}

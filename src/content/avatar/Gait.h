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
    // Height to which the feet are lifted.
    float Lift = 0.14f;
    // Angle by which the heel rises behind.
    float Kick = 55;
    // Offset of the feet to the side.
    float Width = -0.02f;
    // Angle by which the feet point outwards.
    float Outwards = 4;
    // How far the hips are lowered.
    float Crouch = 0.045f;
    // How far the hips move up and down.
    float Bounce = -0.018f;
    // How far the hips move from side to side.
    float Sway = 0.02f;
    // How far the hips turn about the vertical axis.
    float Twist = 7;
    // How far the hips tilt to the side.
    float Roll = 4;
    // How far the trunk leans forward.
    float Lean = 5;
    // How far the trunk turns against the hips.
    float CounterTwist = 12;
    // How far the arms swing to either side of ArmForward.
    float ArmSwing = 28;
    float ArmForward = 2;
    // Angle by which the arms are held away from the body.
    float ArmOut = 12;
    // The bend of the elbows.
    float Elbow = 22;
    // How much the bend of the elbows changes with the swing.
    float ElbowSwing = 14;
};

// Fills a clip with the keyframes of the gait. The clip raises OnLeftStep and OnRightStep when a foot touches
// the ground.
void Animate(Engine::AnimationClip& clip, const Gait& gait);

}

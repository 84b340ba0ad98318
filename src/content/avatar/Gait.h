#pragma once

#include "content/avatar/Posing.h"

namespace Content::Avatar {

// A way to walk or to run. A figure may go at other speeds by it: then it plays faster or slower.
struct Gait {
    // Over the ground, in the world's units per second.
    float Speed = 2;
    // How long two steps take at that speed, in seconds.
    float Length = 0.62f;
    // For which share of that each foot is on the ground, up to a half.
    float Contact = 0.42f;
    // How high the feet are lifted, and how far the heel comes up behind.
    float Lift = 0.14f;
    float Kick = 55;
    // How far apart the feet are, and how far they point outwards.
    float Width = -0.02f;
    float Outwards = 4;
    // How deep the hips are, how far they go up and down, and from side to side, and how far they turn.
    float Crouch = 0.045f;
    float Bounce = -0.018f;
    float Sway = 0.02f;
    float Twist = 7;
    float Roll = 4;
    // How far the trunk leans forward, and how far it turns against the hips.
    float Lean = 5;
    float CounterTwist = 12;
    // How far the arms swing, from a place that far forward, and how far they are bent.
    float ArmSwing = 28;
    float ArmForward = 2;
    float ArmOut = 12;
    float Elbow = 22;
    float ElbowSwing = 14;
};

// Fills a clip with it, with the messages OnLeftStep and OnRightStep.
void Animate(Engine::AnimationClip& clip, const Gait& gait);

}

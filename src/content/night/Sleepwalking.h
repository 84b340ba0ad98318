#pragma once

#include "animation/AnimationClip.h"

namespace Content::Night {

// The speeds of walking and running sleepwalkers, in units per second.
inline constexpr float WalkingSpeed = 0.7f;
inline constexpr float RunningSpeed = 3.2f;

// The clips of sleepwalkers, in the order in which their baked figure needs them.
std::vector<Engine::Ref<Engine::AnimationClip>> SleepwalkingClips();

}

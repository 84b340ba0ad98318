#pragma once

#include "animation/AnimationClip.h"

namespace Content::Night {

// How sleepwalkers move, in the order in which their figure has its clips. Walking and running go so many
// units a second.
inline constexpr float WalkingSpeed = 0.7f;
inline constexpr float RunningSpeed = 3.2f;

std::vector<Engine::Ref<Engine::AnimationClip>> SleepwalkingClips();

}

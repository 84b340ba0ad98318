#pragma once

#include "animation/AnimationClip.h"
#include "content/avatar/Gait.h"
#include "content/avatar/Posing.h"
#include "world/animation/PlayerOverrideClips.h"

// How people move when nothing special is to be seen.
namespace Content::Avatar {

// A clip of the avatar's own controller, with that name.
Engine::AnimationClip& BaseClip(Quenlow::AnimatorExtras::PlayerClips clip);

// Swings between -1 and 1, from the middle upwards, once in each turn.
inline float Wave(float turns) {
    return std::sin(turns * 2 * std::numbers::pi_v<float>);
}

// Stands, breathes, and shifts its weight from one leg to the other in the time from 0 to 1.
Pose Standing(float time);

// The eyes, which blink now and then, and those of somebody who sleeps.
void BuildBlinking(Engine::AnimationClip& clip);
void BuildSleepingFace(Engine::AnimationClip& clip);

Gait Walking();
Gait Running();

}

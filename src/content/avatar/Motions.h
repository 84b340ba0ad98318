#pragma once

#include "animation/AnimationClip.h"
#include "content/avatar/Gait.h"
#include "content/avatar/Posing.h"
#include "world/animation/PlayerOverrideClips.h"

// The basic animations of people.
namespace Content::Avatar {

// The clip of this name that the avatar's controller plays unless it is replaced. It is built at the first
// call.
Engine::AnimationClip& BaseClip(Quenlow::AnimatorExtras::PlayerClips clip);

// A sine wave with a period of one turn.
inline float Wave(float turns) {
    return std::sin(turns * 2 * std::numbers::pi_v<float>);
}

// The idle pose: the figure breathes and shifts its weight from one leg to the other. The time goes from 0 to
// 1.
Pose Standing(float time);

// The face of a person who is awake, with blinking eyes, and that of one who sleeps.
void BuildBlinking(Engine::AnimationClip& clip);
void BuildSleepingFace(Engine::AnimationClip& clip);

Gait Walking();
Gait Running();

}

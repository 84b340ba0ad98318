#pragma once

#include "animation/AnimatorController.h"
#include "content/sounds/Sounds.h"
#include "things/switches/InteractionReceiver.h"

namespace Content {

// Two ways to move between two positions, as a door has. Parts are named as they are below the object, and
// rest in the first position.
struct Motion {
    Engine::AnimationClip& There;
    Engine::AnimationClip& Back;
};

// A controller that stands still at first, then goes there and back by the triggers "On" and "Off".
void Lead(Engine::AnimatorController& controller, const Motion& motion);

// Makes the object something that is on or off for everybody. The id is the same in every client.
Quenlow::Zimbary::InteractionReceiver& MakeSwitched(Engine::SceneNode& node, std::string id,
    Engine::AnimatorController& controller, SimpleAudioEventData& sound);

}

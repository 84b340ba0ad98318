#pragma once

#include "engine/scene/SceneNode.h"

// The templates of the sleepwalkers: people in pyjamas with a pillow.
namespace Content::Night {

void BuildSleepwalker(Engine::SceneNode& root);
// A tall sleepwalker with a nightcap, who has more health.
void BuildTallSleepwalker(Engine::SceneNode& root);

}

#pragma once

#include "engine/scene/SceneNode.h"

// Those who walk the sleepless town: people in pyjamas, with a pillow.
namespace Content::Night {

void BuildSleepwalker(Engine::SceneNode& root);
// A tall one with a nightcap, who takes more water.
void BuildTallSleepwalker(Engine::SceneNode& root);

}

#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A preview scene for the animations of avatars. It runs without the game's start-up.
void BuildAnimations(Engine::Scene& scene);

}

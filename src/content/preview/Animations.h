#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A scene of its own to look at how avatars move. It needs nothing of the game's start.
void BuildAnimations(Engine::Scene& scene);

}

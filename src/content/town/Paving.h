#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

inline constexpr float PavingRadius = 14;

// The square's round ground: slabs in rings around the fountain, with bands of darker stone between them.
void AddPaving(Engine::SceneNode& square);

}

#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

inline constexpr float PavingRadius = 14;

// Adds the square's round paving: rings of slabs around the fountain, with darker bands between them.
void AddPaving(Engine::SceneNode& square);

}

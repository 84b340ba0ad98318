#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds what it takes to work at the café, and to be a guest there: an apron at the garden door, a machine, a
// menu, and a counter on which to serve.
void AddWorkplace(Engine::SceneNode& cafe);

}

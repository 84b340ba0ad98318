#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the bartender's workplace to the café: an apron at the garden door, the coffee machine, the menu for
// guests, and the counter on which drinks are served.
void AddWorkplace(Engine::SceneNode& cafe);

}

#pragma once

#include "engine/scene/SceneNode.h"

namespace Content::Avatar {

// Adds the constraints that turn a figure's head, chest and arms towards the target it aims at.
void AddRigging(Engine::SceneNode& figure);

}

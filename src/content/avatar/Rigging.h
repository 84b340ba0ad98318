#pragma once

#include "engine/scene/SceneNode.h"

namespace Content::Avatar {

// Lets a figure turn its head, chest and arms to what it aims at.
void AddRigging(Engine::SceneNode& figure);

}

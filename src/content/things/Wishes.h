#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds a balloon above a guest's name, with a picture of what he has ordered. A tap on it cancels the order.
void AddWish(Engine::SceneNode& texts);

}

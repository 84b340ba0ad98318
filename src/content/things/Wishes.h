#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds a balloon above somebody's name, with a picture of what he would like to have. A tap on it takes that
// back.
void AddWish(Engine::SceneNode& texts);

}

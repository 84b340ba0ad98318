#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds a balloon above a guest's head, with a picture of what he has ordered. A tap on it cancels the order.
Engine::SceneNode& AddWish(Engine::SceneNode& texts);

}

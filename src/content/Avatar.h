#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The player's own avatar: a plain figure with the camera that follows it.
void BuildAvatar(Engine::SceneNode& avatar);

}

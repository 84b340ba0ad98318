#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The player's own avatar: a plain figure with the camera that follows it.
void BuildAvatar(Engine::SceneNode& avatar);

// Keeps the view of a camera that follows the player out of buildings and trees.
void KeepInSight(Engine::SceneNode& camera);

}

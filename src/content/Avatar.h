#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds the avatar that the player on this device controls: motor, movement settings, figure and cameras.
void BuildAvatar(Engine::SceneNode& avatar);

// Keeps a camera that follows the player in front of walls and trees that would hide him.
void AddWallAvoidance(Engine::SceneNode& camera);

}

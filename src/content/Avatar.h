#pragma once

#include "player/cameras/CameraWalls.h"

namespace Content {

// Builds the avatar that the player on this device controls: motor, movement settings, figure and cameras.
void BuildAvatar(Engine::SceneNode& avatar);

// Keeps a camera that follows the player in front of walls and trees that would hide him.
Quenlow::Zimbary::Gameplay::CameraSystem::CameraWalls& AddWallAvoidance(Engine::SceneNode& camera);

}

#pragma once

#include "player/cameras/CameraWalls.h"

namespace Content {

// Builds the avatar that the player on this device controls: motor, movement settings, figure and cameras.
void BuildAvatar(Engine::SceneNode& avatar);

// Lets neither walls nor trees hide the player from a camera that follows him.
Quenlow::Zimbary::Gameplay::CameraSystem::CameraWalls& AddWallAvoidance(Engine::SceneNode& camera);

}

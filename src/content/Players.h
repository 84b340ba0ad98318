#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The layer of the local player's body. Taps pass through it.
inline constexpr int OwnBodyLayer = 8;

// Builds the template of the player on this device.
void BuildLocalPlayer(Engine::SceneNode& player);
// Builds the template of all other players.
void BuildRemotePlayer(Engine::SceneNode& player);

}

#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The layer of the local player's body. Taps pass through it.
inline constexpr int OwnBodyLayer = 8;

// The templates of players: the one who plays on this device, and all others.
void BuildLocalPlayer(Engine::SceneNode& player);
void BuildRemotePlayer(Engine::SceneNode& player);

}

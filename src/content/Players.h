#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// The layer of the local player's body: taps go through it.
inline constexpr int OwnBodyLayer = 8;

// What players are made from: the one on this device, whom a camera follows, and everybody else.
void BuildLocalPlayer(Engine::SceneNode& player);
void BuildRemotePlayer(Engine::SceneNode& player);

}

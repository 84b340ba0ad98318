#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the HUD of a player who holds a weapon, hidden at first: the cross hair, the player's health, and the
// hot bar for weapons. The effect of a hit is shown even without a weapon. Returns the hidden object.
Engine::SceneNode& AddWeaponDisplay(Engine::SceneNode& layout);

}

#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds a machine that offers all drinks of the catalogue. Its front faces the object's -z.
void BuildDrinksMachine(Engine::SceneNode& machine);

void BuildAppleCrate(Engine::SceneNode& crate);

// Lets players who tap the object take one of the free weapons.
void OfferWeapons(Engine::SceneNode& thing);
// The same with the weapons from the store, which can also be borrowed for watching an ad.
void OfferGreatWeapons(Engine::SceneNode& thing);
// The same with the rain outfit, which reduces damage.
void OfferRainwear(Engine::SceneNode& thing);

}

#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Offers every drink of the catalogue. Its front looks along the object's -z.
void BuildDrinksMachine(Engine::SceneNode& machine);

void BuildAppleCrate(Engine::SceneNode& crate);

// Whoever taps the object chooses a weapon.
void OfferWeapons(Engine::SceneNode& thing);
// Those from the store, which can be borrowed for an ad.
void OfferGreatWeapons(Engine::SceneNode& thing);
// The same with clothes for the rain, which protect from blows.
void OfferRainwear(Engine::SceneNode& thing);

}

#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds a machine that offers all drinks of the catalogue. Its front faces the object's -z.
void BuildDrinksMachine(Engine::SceneNode& machine);

void BuildAppleCrate(Engine::SceneNode& crate);

// Lets players who tap the object take one of the free weapons.
void OfferWeapons(Engine::SceneNode& thing);
// Lets players who tap the object take one of the store's weapons, or borrow it by watching an ad.
void OfferGreatWeapons(Engine::SceneNode& thing);
// Lets players who tap the object put on the rain outfit, which reduces damage.
void OfferRainwear(Engine::SceneNode& thing);

}

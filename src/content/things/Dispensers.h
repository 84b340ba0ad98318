#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Builds a machine that offers all drinks of the catalogue. Its front faces the object's -z.
void BuildDrinksMachine(Engine::SceneNode& machine);

void BuildAppleCrate(Engine::SceneNode& crate);

// Lets players who tap the object take a weapon, or put on the rain outfit, which reduces damage. Two weapons
// are free; the others and the outfit come from the store, or are lent for watching an ad.
void OfferHuntingGear(Engine::SceneNode& thing);

}

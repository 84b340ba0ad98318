#pragma once

#include "engine/scene/SceneNode.h"

// The houses that players can have, each a template. Their sites are the middles of plots, with the street in
// front, at -z. They keep out of the last 3 units behind, where trees stand.
namespace Content {

void BuildCottage(Engine::SceneNode& house);
// On posts, with a deck.
void BuildBeachHouse(Engine::SceneNode& house);
// Narrow, with two floors.
void BuildTownHouse(Engine::SceneNode& house);
void BuildVilla(Engine::SceneNode& house);

}

#pragma once

#include "engine/scene/SceneNode.h"

// The templates of the houses that players can build. A house stands on the middle of its plot, with the
// street in front, at -z. It leaves the last 3 units behind it free for trees.
namespace Content {

void BuildCottage(Engine::SceneNode& house);
// A house on posts with a deck.
void BuildBeachHouse(Engine::SceneNode& house);
// A narrow house with two floors.
void BuildTownHouse(Engine::SceneNode& house);
void BuildVilla(Engine::SceneNode& house);

}

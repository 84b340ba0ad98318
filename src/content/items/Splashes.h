#pragma once

#include "engine/graphics/ParticleSystem.h"

// What comes out of weapons.
namespace Content {

// Trails: a jet of water, and soap bubbles.
void BuildJet(Engine::SceneNode& trail);
void BuildBubbles(Engine::SceneNode& trail);

// Drops of a shower, which fly along the object's +z.
Engine::ParticleSystem& AddPellets(Engine::SceneNode& node);

void BuildWaterBalloon(Engine::SceneNode& balloon);

// Drops that fly off a raincoat when it takes a blow: once, whenever the object is switched on.
Engine::SceneNode& AddRainOff(Engine::SceneNode& player);

}

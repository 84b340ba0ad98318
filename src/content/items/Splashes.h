#pragma once

#include "engine/graphics/ParticleSystem.h"

// The projectiles and particle effects of the water weapons.
namespace Content {

// Trails of shots: a jet of water, and soap bubbles.
void BuildJet(Engine::SceneNode& trail);
void BuildBubbles(Engine::SceneNode& trail);

// Adds the spray of a shower, which flies along the object's +z.
Engine::ParticleSystem& AddPellets(Engine::SceneNode& node);

// A projectile that bursts and hits everybody around it.
void BuildWaterBalloon(Engine::SceneNode& balloon);

// Adds drops that fly off a raincoat when its wearer is hit. They are played once each time the returned
// object is activated.
Engine::SceneNode& AddCoatSplash(Engine::SceneNode& player);

}

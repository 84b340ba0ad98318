#pragma once

#include "engine/scene/SceneNode.h"

// Delivery rounds: a postwoman sends players to the doors of cafés, banks and other buildings.
namespace Content::Parcels {

// Adds the postwoman with her cart, the doors with the rings of light that mark them, and the lighthouse.
void BuildParcels(Engine::SceneNode& parcels);

}

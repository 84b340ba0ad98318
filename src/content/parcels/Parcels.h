#pragma once

#include "engine/scene/SceneNode.h"

// A postwoman sends players on rounds: to the doors of cafés, banks and whoever else gets post.
namespace Content::Parcels {

// Adds her with her cart, all doors with the ring of light that marks them, and the lighthouse.
void BuildParcels(Engine::SceneNode& parcels);

}

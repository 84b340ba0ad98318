#pragma once

#include "world/items/HoldableItem.h"

// What all things that avatars hold in the hand have in common.
namespace Content {

// Sets the item's id, name, icon and tag, and the pose in which it is carried.
void Configure(Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem& item, int id, const char* key,
    const char* name, const char* tag);

// Makes an object a thing that can lie on the ground and be picked up by a tap. `center` and `size` describe
// its bounds.
void MakeHoldable(Engine::SceneNode& thing, const Engine::Vector3& center, const Engine::Vector3& size);

}

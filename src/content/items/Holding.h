#pragma once

#include "world/items/HoldableItem.h"

// What all things have in common that people take in the hand.
namespace Content {

// Its number, name, picture and tag, and how it is carried.
void Configure(Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem& item, int id, const char* key,
    const char* name, const char* tag);

// Makes an object something that can lie about, and be taken up from there by whoever taps on it.
void MakeHoldable(Engine::SceneNode& thing, const Engine::Vector3& center, const Engine::Vector3& size);

}

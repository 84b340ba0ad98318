#pragma once

#include "world/items/HoldableItem.h"
#include "world/items/ItemService.h"

#include <array>

// What people can take in the hand.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem;

// The cans of the drinks machine.
inline constexpr std::array CanColors = {Engine::Color32(110, 178, 205), Engine::Color32(96, 146, 106),
    Engine::Color32(236, 196, 92), Engine::Color32(214, 106, 74)};

void BuildApple(HoldableItem& item);
void BuildIceCream(HoldableItem& item);
void BuildGuitar(HoldableItem& item);

// From the café: a cup only comes from its machine, and the jug belongs to that.
void BuildCoffee(HoldableItem& item);
void BuildHotChocolate(HoldableItem& item);
void BuildJug(HoldableItem& item);
// One of the cans.
HoldableItem& Lemonade();

// What the postwoman hands out.
void BuildLetters(HoldableItem& item);
void BuildNewspapers(HoldableItem& item);

void BuildHoldableItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}

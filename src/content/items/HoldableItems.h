#pragma once

#include "world/items/HoldableItem.h"
#include "world/items/ItemService.h"

#include <array>

// The items that avatars can hold in the hand.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem;

// The colours of the drinks machine's cans.
inline constexpr std::array CanColors = {Engine::Color32(110, 178, 205), Engine::Color32(96, 146, 106),
    Engine::Color32(236, 196, 92), Engine::Color32(214, 106, 74)};

void BuildApple(HoldableItem& item);
void BuildIceCream(HoldableItem& item);
void BuildGuitar(HoldableItem& item);

// Items of the café. A cup comes only from the coffee machine; the jug is held only while using it.
void BuildCoffee(HoldableItem& item);
void BuildHotChocolate(HoldableItem& item);
void BuildJug(HoldableItem& item);
// One of the drinks machine's cans.
HoldableItem& Lemonade();

// What players deliver for the postwoman.
void BuildLetters(HoldableItem& item);
void BuildNewspapers(HoldableItem& item);

void BuildHoldableItems(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}

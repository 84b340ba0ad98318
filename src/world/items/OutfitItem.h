#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Outfit {

// Clothes that go together.
class OutfitItem final : public AItem {
public:
    // The global ids of the outfit's items.
    std::vector<int> OutfitParts;
    // The power-up of players who wear the outfit.
    Engine::Ref<TagSystem::Tag> PowerUpTag;

    int ItemIdOffsetTimes() const override { return 10; }
};

}

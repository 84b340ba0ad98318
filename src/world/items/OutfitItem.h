#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Outfit {

// Clothes that go together.
class OutfitItem final : public AItem {
public:
    // The global ids of what it puts on.
    std::vector<int> OutfitParts;
    // The power that whoever wears it has.
    Engine::Ref<TagSystem::Tag> PowerUpTag;

    int ItemIdOffsetTimes() const override { return 10; }
};

}

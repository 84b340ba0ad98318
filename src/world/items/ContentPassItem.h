#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::ContentPass {

// Unlocks all items that carry its tag.
class ContentPassItem final : public AItem {
public:
    Engine::Ref<TagSystem::Tag> ContentPassTag;
    // Whether only those who own it may see what it unlocks.
    bool ShowOnlyIfOwned = false;

    int ItemIdOffsetTimes() const override { return 3; }
};

}

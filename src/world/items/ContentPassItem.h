#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::ContentPass {

// Unlocks all items that carry its tag.
class ContentPassItem final : public AItem {
public:
    Engine::Ref<TagSystem::Tag> ContentPassTag;
    // Whether only players who own the pass may see the items that it unlocks.
    bool ShowOnlyIfOwned = false;

    int ItemIdOffsetTimes() const override { return 3; }
};

}

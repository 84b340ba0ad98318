#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Avatar {

// What a piece of clothing puts on, and where.
struct WardrobeRecipeReference {
    std::string WardrobeRecipeName;
    // The place on the body that it takes.
    std::string SlotType;
};

class AAvatarItemBase : public AItem {
public:
    Avatar::WardrobeRecipeReference WardrobeRecipeReference;
    // Whether it is worn where nothing else is.
    bool DefaultItem = false;
};

// Clothes, hair, and whatever else belongs to the body.
class AvatarItem final : public AAvatarItemBase {
public:
    int ItemIdOffsetTimes() const override { return 0; }
};

}

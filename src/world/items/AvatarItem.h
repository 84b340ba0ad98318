#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Avatar {

// The wardrobe recipe of a piece of clothing, and the slot of the body for it.
struct WardrobeRecipeReference {
    std::string WardrobeRecipeName;
    // The slot of the body that the clothing occupies.
    std::string SlotType;
};

class AAvatarItemBase : public AItem {
public:
    Avatar::WardrobeRecipeReference WardrobeRecipeReference;
    // Whether the item is worn if the player wears nothing else in its slot.
    bool DefaultItem = false;
};

// Clothes, hair, and everything else that avatars wear.
class AvatarItem final : public AAvatarItemBase {
public:
    int ItemIdOffsetTimes() const override { return 0; }
};

}

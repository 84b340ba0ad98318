#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Sprite.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// The data of a selectable cell.
class ISelectableCellData : public Engine::Counted {
public:
    // Whether the player may use the item. Packs are sold by the store.
    enum class ContentPassState : int {
        Disabled, // belongs to no pass
        Locked,
        Unlocked,
        LockedPack,
        UnlockedPack
    };

    bool IsSelected = false;
    ContentPassState PassState = ContentPassState::Disabled;

    virtual const AddressableExtras::AddressableAsset<Engine::Sprite>& ThumbnailAsset() const = 0;
};

}

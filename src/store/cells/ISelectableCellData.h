#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Sprite.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// What the cell views show of something that the player can pick.
class ISelectableCellData : public Engine::Counted {
public:
    // What the player may do with it. Packs are sold by the store.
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

#pragma once

#include "engine/tasks/Disposable.h"
#include "world/items/ItemService.h"
#include "world/profile/PrivateProfile.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// Knows what the player has, and from that which items he may use or see. A service.
class PrivateProfileService final : public Engine::Counted, public Engine::IDisposable {
public:
    // Another object after each connection: whoever listens to it listens anew.
    const Engine::Ref<PrivateProfile>& Profile() const { return _profile; }

    void SetProfile(Engine::Ref<PrivateProfile> profile) { _profile = std::move(profile); }

    // Whether the store offers an item. Until somebody knows, nothing is on offer.
    void SetOfferLookup(std::function<bool(int itemId)> isOnOffer) { _isOnOffer = std::move(isOnOffer); }

    bool UserOwnsItem(int itemId) const;

    // Whether the player may use the item: he owns it, it is free, or he owns the pass that unlocks it.
    bool UserHasAccessToItem(int itemId) const;
    bool UserHasAccessToItem(const ItemSystem::AItem& item) const;

    // Whether lists may show the item.
    bool ItemCanBeShown(const ItemSystem::AItem& item) const;

    // The connection has ended: forgets what the player has.
    void Dispose() override { _profile = Engine::Make<PrivateProfile>(); }

private:
    Engine::Ref<PrivateProfile> _profile = Engine::Make<PrivateProfile>();
    std::function<bool(int)> _isOnOffer;
};

}

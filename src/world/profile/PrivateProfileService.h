#pragma once

#include "engine/tasks/Disposable.h"
#include "world/items/ItemService.h"
#include "world/profile/PrivateProfile.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// Holds the player's private profile, and decides which items he may use or see. A service.
class PrivateProfileService final : public Engine::Counted, public Engine::IDisposable {
public:
    // Each connection has a new object, so subscribers of its events must subscribe again.
    const Engine::Ref<PrivateProfile>& Profile() const { return _profile; }

    void SetProfile(Engine::Ref<PrivateProfile> profile) { _profile = std::move(profile); }

    // Sets the function that says whether the store offers an item. Without it, no item is on offer.
    void SetOfferLookup(std::function<bool(int itemId)> isOnOffer) { _isOnOffer = std::move(isOnOffer); }

    bool UserOwnsItem(int itemId) const;

    // Whether the player may use the item: he owns it, it is free, or he owns the pass that unlocks it.
    bool UserHasAccessToItem(int itemId) const;
    bool UserHasAccessToItem(const ItemSystem::AItem& item) const;

    // Whether lists may show the item.
    bool ItemCanBeShown(const ItemSystem::AItem& item) const;

    // Called when the connection has ended. Replaces the profile by an empty one.
    void Dispose() override { _profile = Engine::Make<PrivateProfile>(); }

private:
    Engine::Ref<PrivateProfile> _profile = Engine::Make<PrivateProfile>();
    std::function<bool(int)> _isOnOffer;
};

}

/*
 * Answers whether the player owns, may use or may see an item. Ownership is a lookup in the
 * current profile's inventory. Access builds on ownership and adds free items and items unlocked
 * by a pass, and visibility builds on access and adds items that can still be obtained. Items and
 * their passes come from the ItemService, which is looked up at each call.
 */
#include "world/profile/PrivateProfileService.h"

#include "foundation/services/ServiceLocator.h"
#include "world/items/OutfitItem.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

using namespace Engine;
using namespace ItemSystem;
using ContentPass::ContentPassItem;
using Utils::ServiceLocator;

namespace {

// The result may be none, which both callers take to mean that no pass governs the item.
Ref<ContentPassItem> PassFor(const AItem& item) {
    return ServiceLocator::Get<ItemService>()->ContentPassForItem(item);
}

}

bool PrivateProfileService::UserOwnsItem(int itemId) const {
    // SetProfile accepts an empty reference, so the profile is tested first. Without one nothing
    // is owned.
    return _profile && _profile->Inventory().ContainsKey(itemId);
}

bool PrivateProfileService::UserHasAccessToItem(int itemId) const {
    const Ref<AItem> item = ServiceLocator::Get<ItemService>()->TryGetItem(itemId);
    // An id that yields no item gives no access.
    return item && UserHasAccessToItem(*item);
}

bool PrivateProfileService::UserHasAccessToItem(const AItem& item) const {
    if (!_profile)
        return false;
    const auto owns = [this](int id) { return UserOwnsItem(id); };
    const auto* outfit = dynamic_cast<const Outfit::OutfitItem*>(&item);
    // An outfit is judged by its parts and not by its own id. An outfit with an empty part list
    // therefore doesn't count as owned.
    if (outfit ? std::ranges::any_of(outfit->OutfitParts, owns) : owns(item.Id()))
        return true;
    // These kinds must be owned. Without this exit, one that has no pass would reach the last line
    // and count as free.
    if (item.IsShowIfOwned() || item.IsStorePack())
        return false;
    // If item 7 belongs to pass 40, a player who owns 40 may use 7 without having 7 in his
    // inventory.
    if (const Ref<ContentPassItem> pass = PassFor(item))
        return owns(pass->Id());
    // What is left has no pass and is free, except a pass itself, which has to be owned.
    return !dynamic_cast<const ContentPassItem*>(&item);
}

bool PrivateProfileService::ItemCanBeShown(const AItem& item) const {
    if (UserHasAccessToItem(item))
        return true;
    // From here on the player has no access, so the question is only whether he may see what he
    // lacks.
    if (item.IsShowIfOwned())
        return false;
    // The function is tested before the call, because calling an empty std::function throws.
    if (item.IsStorePack() && !(_isOnOffer && _isOnOffer(item.Id())))
        return false;
    const auto* itself = dynamic_cast<const ContentPassItem*>(&item);
    // A pass stands for itself and needs no lookup. The reference keeps a looked-up pass alive
    // while the raw pointer below is in use.
    const Ref<ContentPassItem> other = itself ? nullptr : PassFor(item);
    const ContentPassItem* pass = itself ? itself : other.Get();
    // An item without a pass is shown. A pass marked ShowOnlyIfOwned hides itself and its items
    // until the player has access to it.
    return !pass || !pass->ShowOnlyIfOwned || UserHasAccessToItem(*pass);
}

}

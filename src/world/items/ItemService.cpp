/*
 * Indexes the items once, during construction, and answers later queries from these indexes. Each
 * item passes through Add, which files it by id, tag and tag category, and files passes by their
 * tag and default garments by their slot. Tags link a pass to its contents: the pass of an item is
 * looked up through the item's tags, and a pass is expanded into the items that carry its tag.
 */
#include "world/items/ItemService.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

using namespace Engine;
using namespace TagSystem;
using Avatar::AvatarItem;
using ContentPass::ContentPassItem;

namespace {

constexpr int DefaultCustomWalk = 900'001;

}

ItemService::ItemService(const std::vector<ItemList>& lists) {
    for (const ItemList& list : lists) {
        for (const Ref<AItem>& item : list)
            Add(item);
    }
}

void ItemService::Add(const Ref<AItem>& item) {
    _byId.Set(item->Id(), item);
    if (auto* pass = dynamic_cast<ContentPassItem*>(item.Get()))
        _contentPassItemTagMap.Set(pass->ContentPassTag->Id, Ref(pass));
    auto* garment = dynamic_cast<AvatarItem*>(item.Get());
    if (garment && garment->DefaultItem)
        _defaultItemMap.Set(garment->WardrobeRecipeReference.SlotType, Ref(garment));
    for (const Ref<Tag>& tag : item->Tags())
        _cacheByTag[tag->Id].push_back(item);
    // Indexing with [] creates a list for each category, even if the item has no tag of it. After
    // the first item, a category without items therefore gives an empty list instead of a
    // KeyNotFoundError.
    for (const auto& category : EnumeratorsOf<TagCategory>()) {
        ItemList& items = _cacheByTagCategory[category.Value];
        if (item->HasCategory(category.Value))
            items.push_back(item);
    }
}

Ref<ContentPassItem> ItemService::ContentPassForItem(const AItem& item) const {
    // The first tag that belongs to a pass decides, so the order of the item's tags matters if
    // several passes unlock it.
    for (const Ref<Tag>& tag : item.Tags()) {
        if (const Ref<ContentPassItem> pass = ContentPassForTag(*tag))
            return pass;
    }
    return nullptr;
}

Ref<ContentPassItem> ItemService::ContentPassForTag(const Tag& tag) const {
    const Ref<ContentPassItem>* pass = _contentPassItemTagMap.Find(tag.Id);
    return pass ? *pass : nullptr;
}

ItemList ItemService::GetReferencedItemsRecursive(const std::vector<int>& itemIds) const {
    ItemList items;
    for (const int id : itemIds)
        items.push_back(_byId.At(id));
    return GetReferencedItemsRecursive(items);
}

ItemList ItemService::GetReferencedItemsRecursive(const ItemList& items) const {
    std::vector<const AItem*> openPasses;
    ItemList found;
    Expand(items, openPasses, found);
    return found;
}

// openPasses are the passes that are being expanded. A pass that is met again among them is part of a cycle:
// it is logged and skipped.
void ItemService::Expand(
    const ItemList& items, std::vector<const AItem*>& openPasses, ItemList& found) const {
    for (const Ref<AItem>& item : items) {
        const auto* pass = dynamic_cast<const ContentPassItem*>(item.Get());
        if (!pass) {
            found.push_back(item);
            continue;
        }
        // If pass A unlocks B and B unlocks A, the open passes grow to A, B; A is then met again
        // and skipped, which ends the recursion.
        if (std::ranges::find(openPasses, pass) != openPasses.end()) {
            Log::Error(Format("The content pass {0} unlocks itself", pass->Id()), pass);
            continue;
        }
        openPasses.push_back(pass);
        Expand(_cacheByTag.At(pass->ContentPassTag->Id), openPasses, found);
        // Leaves only the current path in openPasses. A pass reached by two separate routes is no
        // cycle: it is expanded both times, and its items appear twice in the result.
        openPasses.pop_back();
    }
}

Ref<CustomWalk::CustomWalkItem> ItemService::GetDefaultCustomWalkItem() const {
    // None if the catalogue has no item with this id or if that item is not a CustomWalkItem.
    return TryGetItem<CustomWalk::CustomWalkItem>(DefaultCustomWalk);
}

Ref<AvatarItem> ItemService::GetDefaultItemIdForSlotType(std::string_view slotType) const {
    const Ref<AvatarItem>* item = _defaultItemMap.Find(slotType);
    return item ? *item : nullptr;
}

}

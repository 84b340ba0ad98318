#pragma once

#include "engine/values/OrderedMap.h"
#include "world/items/AvatarItem.h"
#include "world/items/ContentPassItem.h"
#include "world/items/CustomWalkItem.h"

#include <typeindex>

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

using ItemList = std::vector<Engine::Ref<AItem>>;

// The authored items of one kind.
class ListOfItems final : public Engine::DataAsset {
public:
    ItemList Items;
};

// The catalogue of all items of the game. A service.
class ItemService final : public Engine::Counted {
public:
    // If several items have the same id, the last one counts. It takes the position of the first one.
    explicit ItemService(const std::vector<ItemList>& lists);

    // The item with this id if it is a T, or else none.
    template <class T = AItem>
    Engine::Ref<T> TryGetItem(int id) const {
        const Engine::Ref<AItem>* item = _byId.Find(id);
        return Engine::Ref<T>(item ? dynamic_cast<T*>(item->Get()) : nullptr);
    }

    // The items of type T among these ids, in the order of the ids.
    template <class T, class Ids>
    std::vector<Engine::Ref<T>> GetItemsOfType(const Ids& ids) const {
        std::vector<Engine::Ref<T>> items;
        for (const int id : ids) {
            if (Engine::Ref<T> item = TryGetItem<T>(id))
                items.push_back(std::move(item));
        }
        return items;
    }

    // All items of type T, in the catalogue's order. The list is cached.
    template <class T>
    const std::vector<Engine::Ref<T>>& GetAllItemsOfType() const {
        std::shared_ptr<void>& cached = _cacheByType[typeid(T)];
        if (!cached)
            cached = std::make_shared<std::vector<Engine::Ref<T>>>(GetItemsOfType<T>(_byId.Keys()));
        return *static_cast<std::vector<Engine::Ref<T>>*>(cached.get());
    }

    // All items that have a tag of this category. Throws KeyNotFoundError if the catalogue is empty.
    const ItemList& GetAllItemsWithTagCategory(TagSystem::TagCategory category) const {
        return _cacheByTagCategory.At(category);
    }

    // The pass that unlocks the item, or none.
    Engine::Ref<ContentPass::ContentPassItem> ContentPassForItem(const AItem& item) const;
    Engine::Ref<ContentPass::ContentPassItem> ContentPassForTag(const TagSystem::Tag& tag) const;

    // The items, with each pass replaced by the items that it unlocks. Throws KeyNotFoundError for an unknown
    // id, and for a pass that unlocks nothing.
    ItemList GetReferencedItemsRecursive(const std::vector<int>& itemIds) const;
    ItemList GetReferencedItemsRecursive(const ItemList& items) const;

    // The way of walking of players who have not chosen another one.
    Engine::Ref<CustomWalk::CustomWalkItem> GetDefaultCustomWalkItem() const;

    // The item that is worn if the player wears nothing else in the slot, or none.
    Engine::Ref<Avatar::AvatarItem> GetDefaultItemIdForSlotType(std::string_view slotType) const;

private:
    void Add(const Engine::Ref<AItem>& item);
    void Expand(const ItemList& items, std::vector<const AItem*>& openPasses, ItemList& found) const;

    Engine::OrderedMap<int, Engine::Ref<AItem>> _byId;
    mutable std::unordered_map<std::type_index, std::shared_ptr<void>> _cacheByType;
    Engine::OrderedMap<std::string, Engine::Ref<ContentPass::ContentPassItem>> _contentPassItemTagMap;
    Engine::OrderedMap<std::string, ItemList> _cacheByTag;
    Engine::OrderedMap<TagSystem::TagCategory, ItemList> _cacheByTagCategory;
    Engine::OrderedMap<std::string, Engine::Ref<Avatar::AvatarItem>> _defaultItemMap;
};

}

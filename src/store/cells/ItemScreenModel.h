#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "foundation/services/ServiceLocator.h"
#include "store/cells/ItemCellData.h"
#include "store/screens/StoreHelper.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// What the screen models for all kinds of items have in common.
class AItemScreenModel : public Engine::IDisposable {
public:
    using ItemCell = Engine::Ref<ItemCellData>;
    // By global id, in the catalogue's order.
    using ItemCells = Engine::OrderedMap<int, ItemCell>;

    const ItemCells& Items() const { return _items; }

    // None if nothing is selected.
    const ItemCell& SelectedCell() const { return _selectedCell; }

    void SelectItem(const ItemCell& itemData);
    void UnselectItem();

    // Whether the player may use it.
    bool CanEquipItem(const AItem& item) const;

    // Whether the player owns any of them.
    static bool UserHasItem(const std::vector<Store::ProductItemData>& products) {
        return Store::ContentPassStore::StoreHelper::UserHasItem(products);
    }

    // Of the first offer that sells the item, or else the pass that unlocks it, and nothing that the player
    // owns; empty if there is none.
    static std::string GetOfferIdForItem(int id);

    // Finds out anew what is locked: call it after a purchase.
    void UpdateItemCellData();

    // How a cell shows the item's lock.
    static ItemCellData::ContentPassState PassStateOf(const AItem& item);

    void Dispose() override {}

protected:
    template <class Items>
    AItemScreenModel(const Items& items, int currentItem) {
        for (const auto& item : items)
            AddIfShown(Engine::Ref<AItem>(item.Get()), currentItem);
    }

private:
    void AddIfShown(const Engine::Ref<AItem>& item, int currentItem);

    ItemCells _items;
    ItemCell _selectedCell;
};

// All items of a kind that the player may see, and the one that he has selected.
template <std::derived_from<AItem> T>
class ItemScreenModel : public AItemScreenModel {
public:
    // Takes the global id of the item that is selected at first, or -1.
    explicit ItemScreenModel(int currentItem)
        : AItemScreenModel(
              Utils::ServiceLocator::Get<ItemService>()->template GetAllItemsOfType<T>(), currentItem) {}
};

}

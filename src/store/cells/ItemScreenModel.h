#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "foundation/services/ServiceLocator.h"
#include "store/cells/ItemCellData.h"
#include "store/screens/StoreHelper.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// The common part of the screen models for all kinds of items.
class AItemScreenModel : public Engine::IDisposable {
public:
    using ItemCell = Engine::Ref<ItemCellData>;
    // Cells by the global ids of their items, in the catalogue's order.
    using ItemCells = Engine::OrderedMap<int, ItemCell>;

    const ItemCells& Items() const { return _items; }

    // None if nothing is selected.
    const ItemCell& SelectedCell() const { return _selectedCell; }

    void SelectItem(const ItemCell& itemData);
    void UnselectItem();

    // Whether the player may use the item.
    bool CanEquipItem(const AItem& item) const;

    // Whether the player owns any of them.
    static bool UserHasItem(const std::vector<Store::ProductItemData>& products) {
        return Store::ContentPassStore::StoreHelper::UserHasItem(products);
    }

    // The id of the first offer that sells the item, or else the content pass that unlocks it. Offers with an
    // item that the player owns don't count. Empty if there is no offer.
    static std::string GetOfferIdForItem(int id);

    // Updates which items are locked. Call it after a purchase.
    void UpdateItemCellData();

    // The lock state that a cell shows for the item.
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

// All items of a kind that the player may see, and the selected one.
template <std::derived_from<AItem> T>
class ItemScreenModel : public AItemScreenModel {
public:
    // The argument is the global id of the initially selected item, or -1.
    explicit ItemScreenModel(int currentItem)
        : AItemScreenModel(
              Utils::ServiceLocator::Get<ItemService>()->template GetAllItemsOfType<T>(), currentItem) {}
};

}

#include "store/cells/ItemScreenModel.h"

#include "store/catalogue/DynamicStoreService.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

using namespace Engine;
using ProfileSystem::PrivateProfileService;
using Store::DynamicStoreService;
using TagSystem::TagCategory;
using Utils::ServiceLocator;

void AItemScreenModel::SelectItem(const ItemCell& itemData) {
    UnselectItem();
    _selectedCell = itemData;
    _selectedCell->IsSelected = true;
}

void AItemScreenModel::UnselectItem() {
    if (const ItemCell previous = std::exchange(_selectedCell, nullptr))
        previous->IsSelected = false;
}

bool AItemScreenModel::CanEquipItem(const AItem& item) const {
    return ServiceLocator::Get<PrivateProfileService>()->UserHasAccessToItem(item);
}

std::string AItemScreenModel::GetOfferIdForItem(int id) {
    const Ref<DynamicStoreService> store = ServiceLocator::TryGet<DynamicStoreService>();
    if (!store)
        return {};
    std::vector<int> unlocking{id};
    const Ref<ItemService> items = ServiceLocator::Get<ItemService>();
    const Ref<AItem> item = items->TryGetItem(id);
    // Passes don't unlock what is sold by itself.
    if (const auto pass = item && !item->IsStorePack() ? items->ContentPassForItem(*item) : nullptr)
        unlocking.push_back(pass->Id());
    for (const int wanted : unlocking) {
        for (const auto& [cell, offer] : store->GetAllOfferInformation()) {
            const std::vector<Store::ProductItemData>& products = *offer->Product.Content.Items;
            if (std::ranges::find(products, wanted, &Store::ProductItemData::Id) != products.end() &&
                !UserHasItem(products))
                return offer->Id;
        }
    }
    return {};
}

void AItemScreenModel::UpdateItemCellData() {
    for (const auto& [id, cell] : _items)
        cell->PassState = PassStateOf(*cell->Item);
}

ItemCellData::ContentPassState AItemScreenModel::PassStateOf(const AItem& item) {
    using enum ItemCellData::ContentPassState;
    const Ref<PrivateProfileService> profile = ServiceLocator::Get<PrivateProfileService>();
    if (item.IsStorePack())
        return profile->UserOwnsItem(item.Id()) ? UnlockedPack : LockedPack;
    if (!item.HasCategory(TagCategory::ContentPass))
        return Disabled;
    return profile->UserHasAccessToItem(item) ? Unlocked : Locked;
}

void AItemScreenModel::AddIfShown(const Ref<AItem>& item, int currentItem) {
    if (!ServiceLocator::Get<PrivateProfileService>()->ItemCanBeShown(*item))
        return;
    const int id = item->Id();
    const auto cell = Make<ItemCellData>(item, PassStateOf(*item), id == currentItem);
    _items.Set(id, cell);
    if (cell->IsSelected)
        _selectedCell = cell;
}

}

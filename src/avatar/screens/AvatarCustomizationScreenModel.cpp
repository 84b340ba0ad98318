/*
 * Builds the cells for colours, clothes and walks, and tracks which of them are selected. The
 * selection fields refer to the same cell objects as the lists, so changing a flag through one
 * shows in the other. Changes of selection go through Select or RemoveEquippedItem, which keep
 * IsSelected in step with those fields: at most one cell for each colour list, one for each
 * clothing slot and one walk.
 */
#include "avatar/screens/AvatarCustomizationScreenModel.h"

#include "foundation/services/ServiceLocator.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using namespace Engine;
using CustomWalk::CustomWalkItem;
using ItemSystem::AItem;
using ItemSystem::ItemService;
using ItemSystem::Avatar::AvatarItem;
using ProfileSystem::PrivateProfileService;
using Utils::ServiceLocator;

namespace {

// The key under which a garment is equipped; two garments with the same slot type displace each
// other.
const std::string& SlotOf(const AvatarItem& item) {
    return item.WardrobeRecipeReference.SlotType;
}

}

AvatarCustomizationScreenModel::AvatarCustomizationScreenModel(const AvatarAppearance& initialAppearance,
    const ColorConfigList& skinToneConfigList, const ColorConfigList& hairColorConfigList)
    : _initialSkinColor(initialAppearance.Dna.SkinTone)
    , _initialHairColor(initialAppearance.Dna.HairColor)
    , _selectedBodyShapeValue(initialAppearance.Dna.BodyType) {
    AddItems(initialAppearance.EquippedItems);
    const auto addColors = [](const ColorConfigList& configs, const Color32& initial,
                               std::vector<ColorCell>& cells, ColorCell& selected) {
        for (const auto& config : configs.ColorConfigs) {
            cells.push_back(Make<ColorCellData>(config));
            // The config's colour is converted so that both sides are compared as Color32. If two
            // configs have the same colour, the later one ends up selected; if none matches, the
            // selection stays null and the initial colour is used.
            if (Color32(config->Color()) == initial)
                Select(selected, cells.back());
        }
    };
    addColors(skinToneConfigList, initialAppearance.Dna.SkinTone, _skinToneData, _selectedSkinToneData);
    addColors(hairColorConfigList, initialAppearance.Dna.HairColor, _hairColorData, _selectedHairColorData);
}

// Changes the cells in place, so the selection and other holders of them see the new state. It
// adds no cells for items that were left out when the model was built.
void AvatarCustomizationScreenModel::UpdateItemCellData() {
    for (const ItemCell& cell : _itemCellData)
        cell->PassState = ItemSystem::AItemScreenModel::PassStateOf(*cell->Item);
}

void AvatarCustomizationScreenModel::AddItems(const std::vector<int>& equipped) {
    const Ref<ItemService> items = ServiceLocator::Get<ItemService>();
    const Ref<PrivateProfileService> profile = ServiceLocator::Get<PrivateProfileService>();
    const auto add = [&](const auto& offered) {
        for (const auto& item : offered) {
            // An equipped item that is skipped here gets no cell and so does not appear among the
            // equipped ids either.
            if (!profile->ItemCanBeShown(*item))
                continue;
            _itemCellData.push_back(Make<ItemSystem::ItemCellData>(
                Ref<AItem>(item.Get()), ItemSystem::AItemScreenModel::PassStateOf(*item)));
            // If two equipped ids share a slot, the one offered later wins: with 4 before 9, cell
            // 4 is selected first and then deselected in favour of 9.
            if (std::ranges::find(equipped, item->Id()) != equipped.end())
                AddEquippedItem(_itemCellData.back());
        }
    };
    add(items->GetAllItemsOfType<AvatarItem>());
    add(items->GetAllItemsOfType<CustomWalkItem>());
}

Color AvatarCustomizationScreenModel::SelectedSkinColor() const {
    return _selectedSkinToneData ? _selectedSkinToneData->ColorConfig->Color() : _initialSkinColor;
}

Color AvatarCustomizationScreenModel::SelectedHairColor() const {
    return _selectedHairColorData ? _selectedHairColorData->ColorConfig->Color() : Color(_initialHairColor);
}

std::vector<AvatarCustomizationScreenModel::ItemCell>
AvatarCustomizationScreenModel::EquippedItemsData() const {
    // A separate vector, so adding the walk leaves the map as it is; the cells themselves are
    // shared.
    std::vector<ItemCell> cells = _equippedItemsBySlotType.Values();
    if (_selectedCustomWalk)
        cells.push_back(_selectedCustomWalk);
    return cells;
}

// The values are matched to the fields by position. Skin and hair have the same type, so the
// compiler would not notice if they were swapped.
ProfileSystem::Dna AvatarCustomizationScreenModel::GetDna() const {
    return {_selectedBodyShapeValue, SelectedSkinColor(), SelectedHairColor()};
}

std::vector<int> AvatarCustomizationScreenModel::GetEquippedItemsIds() const {
    std::vector<int> ids;
    for (const ItemCell& cell : EquippedItemsData())
        ids.push_back(cell->Item->Id());
    return ids;
}

void AvatarCustomizationScreenModel::AddEquippedItem(const ItemCell& cell) {
    // The first garment in a slot creates an empty entry, which Select treats as having no
    // previous cell.
    if (const auto* const garment = dynamic_cast<const AvatarItem*>(cell->Item.Get()))
        Select(_equippedItemsBySlotType[SlotOf(*garment)], cell);
    else if (dynamic_cast<const CustomWalkItem*>(cell->Item.Get()))
        Select(_selectedCustomWalk, cell);
}

void AvatarCustomizationScreenModel::RemoveEquippedItem(const ItemCell& cell) {
    const auto* const garment = dynamic_cast<const AvatarItem*>(cell->Item.Get());
    if (!garment)
        return;
    // The entry is taken out rather than set to null, because EquippedItemsData returns all values
    // and its callers dereference each cell.
    if (const auto removed = _equippedItemsBySlotType.Take(SlotOf(*garment)))
        (*removed)->IsSelected = false;
}

// Asks the profile each time instead of reading the cell's PassState, so the answer does not
// depend on UpdateItemCellData having run.
bool AvatarCustomizationScreenModel::CanEquipItem(const AItem& item) const {
    return ServiceLocator::Get<PrivateProfileService>()->UserHasAccessToItem(item);
}

}

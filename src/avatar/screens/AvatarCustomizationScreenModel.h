#pragma once

#include "avatar/screens/AvatarAppearance.h"
#include "avatar/screens/ColorConfig.h"
#include "engine/values/OrderedMap.h"
#include "store/cells/ItemScreenModel.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using BodyData::ColorCellData;
using BodyData::ColorConfigList;
using ItemSystem::ItemCellData;

// The choices on the customization screen: what is on offer, and what the player has selected.
class AvatarCustomizationScreenModel {
public:
    using ColorCell = Engine::Ref<ColorCellData>;
    using ItemCell = Engine::Ref<ItemSystem::ItemCellData>;

    AvatarCustomizationScreenModel(const AvatarAppearance& initialAppearance,
        const ColorConfigList& skinToneConfigList, const ColorConfigList& hairColorConfigList);

    // --- Offered ---

    const std::vector<ColorCell>& SkinToneData() const { return _skinToneData; }

    const std::vector<ColorCell>& HairColorData() const { return _hairColorData; }

    const std::vector<ItemCell>& ItemCellData() const { return _itemCellData; }

    // --- Selected ---

    float SelectedBodyShapeValue() const { return _selectedBodyShapeValue; }

    // The initial colour if none from the list is selected.
    Engine::Color SelectedSkinColor() const;
    Engine::Color SelectedHairColor() const;

    // Clothes first, then the walk.
    std::vector<ItemCell> EquippedItemsData() const;

    ProfileSystem::Dna GetDna() const;
    std::vector<int> GetEquippedItemsIds() const;

    AvatarAppearance GetAvatarSelectedAppearance() const { return {GetDna(), GetEquippedItemsIds()}; }

    // --- Changes ---

    // Replaces the item in the same slot, or the walk. Ignores other kinds of items.
    void AddEquippedItem(const ItemCell& cell);
    // Ignores items that are not clothes.
    void RemoveEquippedItem(const ItemCell& cell);
    // Whether the player may use the item.
    bool CanEquipItem(const ItemSystem::AItem& item) const;

    // The id of the offer that sells the item; empty if there is none.
    std::string GetOfferIdForItem(int id) const {
        return ItemSystem::AItemScreenModel::GetOfferIdForItem(id);
    }

    // Updates which items are locked.
    void UpdateItemCellData();

    void SetBodyShape(float value) { _selectedBodyShapeValue = value; }

    void SetSkinTone(const ColorCell& cell) { Select(_selectedSkinToneData, cell); }

    void SetHairColor(const ColorCell& cell) { Select(_selectedHairColorData, cell); }

private:
    void AddItems(const std::vector<int>& equipped);

    // Moves the selection from the previous cell, if any, to this one.
    template <class Cell>
    static void Select(Cell& selected, const Cell& cell) {
        if (selected)
            selected->IsSelected = false;
        selected = cell;
        if (selected)
            selected->IsSelected = true;
    }

    std::vector<ColorCell> _skinToneData;
    std::vector<ColorCell> _hairColorData;
    std::vector<ItemCell> _itemCellData;
    ColorCell _selectedSkinToneData;
    ColorCell _selectedHairColorData;
    Engine::Color _initialSkinColor;
    Engine::Color32 _initialHairColor;
    Engine::OrderedMap<std::string, ItemCell> _equippedItemsBySlotType;
    ItemCell _selectedCustomWalk;
    float _selectedBodyShapeValue = 0;
};

}

#pragma once

#include "avatar/screens/AvatarAppearance.h"
#include "avatar/screens/ColorConfig.h"
#include "engine/values/OrderedMap.h"
#include "store/cells/ItemScreenModel.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using BodyData::ColorCellData;
using BodyData::ColorConfigList;
using ItemSystem::ItemCellData;

// What the player has chosen on the customization screen. The cells that are selected are what the lists show
// as chosen.
class AvatarCustomizationScreenModel {
public:
    using ColorCell = Engine::Ref<ColorCellData>;
    using ItemCell = Engine::Ref<ItemSystem::ItemCellData>;

    AvatarCustomizationScreenModel(const AvatarAppearance& initialAppearance,
        const ColorConfigList& skinToneConfigList, const ColorConfigList& hairColorConfigList);

    // --- What is on offer ---

    const std::vector<ColorCell>& SkinToneData() const { return _skinToneData; }

    const std::vector<ColorCell>& HairColorData() const { return _hairColorData; }

    const std::vector<ItemCell>& ItemCellData() const { return _itemCellData; }

    // --- What is chosen ---

    float SelectedBodyShapeValue() const { return _selectedBodyShapeValue; }

    // Without a swatch of its own, the colour that the avatar has had.
    Engine::Color SelectedSkinColor() const;
    Engine::Color SelectedHairColor() const;

    // Clothes, then the walk.
    std::vector<ItemCell> EquippedItemsData() const;

    ProfileSystem::Dna GetDna() const;
    std::vector<int> GetEquippedItemsIds() const;

    AvatarAppearance GetAvatarSelectedAppearance() const { return {GetDna(), GetEquippedItemsIds()}; }

    // --- Choosing ---

    // In place of what is in the same slot, or of the walk. Does nothing with other kinds of items.
    void AddEquippedItem(const ItemCell& cell);
    // Takes clothes off.
    void RemoveEquippedItem(const ItemCell& cell);
    // Whether the player may use it.
    bool CanEquipItem(const ItemSystem::AItem& item) const;

    // Of the offer that sells the item; empty if there is none.
    std::string GetOfferIdForItem(int id) const {
        return ItemSystem::AItemScreenModel::GetOfferIdForItem(id);
    }

    // Finds out anew what is locked.
    void UpdateItemCellData();

    void SetBodyShape(float value) { _selectedBodyShapeValue = value; }

    void SetSkinTone(const ColorCell& cell) { Select(_selectedSkinToneData, cell); }

    void SetHairColor(const ColorCell& cell) { Select(_selectedHairColorData, cell); }

private:
    void AddItems(const std::vector<int>& equipped);

    // Takes the place of what was selected before, if anything.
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

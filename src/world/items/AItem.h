#pragma once

#include "localization/LocalizationKey.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// Something that a player can own, wear, hold, place, drive, play or unlock. It is identified by its global
// id, which also contains its kind.
class AItem : public Engine::DataAsset, public TagSystem::ITaggable {
public:
    static constexpr int ITEM_ID_OFFSET = 100'000;

    // The id within the item's kind, below 100,000.
    int _id = 0;
    AddressableExtras::AddressableAsset<Engine::Sprite> _addressableIcon;
    Localization::LocalizationKey _nameLocalizationKey;
    Localization::LocalizationKey _descriptionLocalizationKey;
    TagSystem::TagArray _itemTags;

    // The global id, which is unique among all items.
    int Id() const { return _id + ItemIdOffsetTimes() * ITEM_ID_OFFSET; }

    // Sets the id within the item's kind.
    void SetId(int id) { _id = id; }

    const Localization::LocalizationKey& NameLocalizationKey() const { return _nameLocalizationKey; }

    const Localization::LocalizationKey& DescriptionLocalizationKey() const {
        return _descriptionLocalizationKey;
    }

    const AddressableExtras::AddressableAsset<Engine::Sprite>& Icon() const { return _addressableIcon; }

    const TagSystem::TagArray& Tags() const override { return _itemTags; }

    bool ContainsTag(std::string_view tagId) const override;

    // Whether only players who own the item may see it.
    bool IsShowIfOwned() const { return HasCategory(TagSystem::TagCategory::ShowIfOwned); }

    // Whether the item is part of a store pack.
    bool IsStorePack() const { return HasCategory(TagSystem::TagCategory::StorePack); }

    bool HasCategory(TagSystem::TagCategory category) const;

    // The number of the item's kind.
    virtual int ItemIdOffsetTimes() const = 0;
};

}

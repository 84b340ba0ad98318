#pragma once

#include "localization/LocalizationKey.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

// Something that a player can own, wear, hold, place, drive, play or unlock. Everybody names it by its global
// id, which also tells its kind.
class AItem : public Engine::DataAsset, public TagSystem::ITaggable {
public:
    static constexpr int ITEM_ID_OFFSET = 100'000;

    // Within its kind, below 100,000.
    int _id = 0;
    AddressableExtras::AddressableAsset<Engine::Sprite> _addressableIcon;
    Localization::LocalizationKey _nameLocalizationKey;
    Localization::LocalizationKey _descriptionLocalizationKey;
    TagSystem::TagArray _itemTags;

    // The global id.
    int Id() const { return _id + ItemIdOffsetTimes() * ITEM_ID_OFFSET; }

    // Takes the id within the kind.
    void SetId(int id) { _id = id; }

    const Localization::LocalizationKey& NameLocalizationKey() const { return _nameLocalizationKey; }

    const Localization::LocalizationKey& DescriptionLocalizationKey() const {
        return _descriptionLocalizationKey;
    }

    const AddressableExtras::AddressableAsset<Engine::Sprite>& Icon() const { return _addressableIcon; }

    const TagSystem::TagArray& Tags() const override { return _itemTags; }

    bool ContainsTag(std::string_view tagId) const override;

    // Whether only those who own it may see it.
    bool IsShowIfOwned() const { return HasCategory(TagSystem::TagCategory::ShowIfOwned); }

    // Whether it comes with something from the store.
    bool IsStorePack() const { return HasCategory(TagSystem::TagCategory::StorePack); }

    bool HasCategory(TagSystem::TagCategory category) const;

    // The number of its kind.
    virtual int ItemIdOffsetTimes() const = 0;
};

}

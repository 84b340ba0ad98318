#pragma once

#include "world/tags/Tag.h"

#include "engine/graphics/Texture.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// What the game shows of an offer beside what the catalogue says. Only offers that have one are shown.
class StoreCellConfiguration final : public Engine::DataAsset {
public:
    std::string _offerId;
    Localization::LocalizationKey _localizationTitleKey;
    Localization::LocalizationKey _localizationDescriptionKey;
    Engine::Ref<TagSystem::Tag> _tag;
    AddressableExtras::AddressableAsset<Engine::Texture> _addressableIcon;

    const std::string& OfferId() const { return _offerId; }

    const Localization::LocalizationKey& LocalizationTitleKey() const { return _localizationTitleKey; }

    const Localization::LocalizationKey& LocalizationDescriptionKey() const {
        return _localizationDescriptionKey;
    }

    // That of a pass, for the cell that sells it.
    const Engine::Ref<TagSystem::Tag>& Tag() const { return _tag; }

    const AddressableExtras::AddressableAsset<Engine::Texture>& AddressableIcon() const {
        return _addressableIcon;
    }
};

}

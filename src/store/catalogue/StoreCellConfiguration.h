#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Texture.h"
#include "localization/LocalizationKey.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// How the store shows an offer. One without such a card is not shown.
class StoreCellConfiguration final : public Engine::DataAsset {
public:
    std::string _offerId;
    Localization::LocalizationKey _localizationTitleKey;
    Localization::LocalizationKey _localizationDescriptionKey;
    Engine::Ref<TagSystem::Tag> _tag;
    AddressableExtras::AddressableAsset<Engine::Texture> _addressableIcon;

    const std::string& OfferId() const { return _offerId; }

    // Also what the thing is called when the player is asked whether he wants it.
    const Localization::LocalizationKey& LocalizationTitleKey() const { return _localizationTitleKey; }

    // May have a place for the gems that the offer gives.
    const Localization::LocalizationKey& LocalizationDescriptionKey() const {
        return _localizationDescriptionKey;
    }

    // The pass's own tag, for a card that sells a pass. Each card has one.
    const Engine::Ref<TagSystem::Tag>& Tag() const { return _tag; }

    // May be none.
    const AddressableExtras::AddressableAsset<Engine::Texture>& AddressableIcon() const {
        return _addressableIcon;
    }
};

}

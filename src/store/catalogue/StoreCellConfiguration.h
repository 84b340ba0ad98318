#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Texture.h"
#include "localization/LocalizationKey.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// The texts and the picture of an offer's card. Offers without a card are not shown.
class StoreCellConfiguration final : public Engine::DataAsset {
public:
    std::string _offerId;
    Localization::LocalizationKey _localizationTitleKey;
    Localization::LocalizationKey _localizationDescriptionKey;
    Engine::Ref<TagSystem::Tag> _tag;
    AddressableExtras::AddressableAsset<Engine::Texture> _addressableIcon;

    const std::string& OfferId() const { return _offerId; }

    // Also names the product in the purchase confirmation.
    const Localization::LocalizationKey& LocalizationTitleKey() const { return _localizationTitleKey; }

    // May contain a placeholder for the number of gems in the offer.
    const Localization::LocalizationKey& LocalizationDescriptionKey() const {
        return _localizationDescriptionKey;
    }

    // Never none. For a card that sells a content pass, this is the pass's own tag.
    const Engine::Ref<TagSystem::Tag>& Tag() const { return _tag; }

    // May be none.
    const AddressableExtras::AddressableAsset<Engine::Texture>& AddressableIcon() const {
        return _addressableIcon;
    }
};

}

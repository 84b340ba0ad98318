#pragma once

#include "assets/AddressableAsset.h"
#include "engine/graphics/Sprite.h"
#include "foundation/values/TypeIndexedCollection.h"
#include "world/offers/OfferData.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Data that an owner adds to a command, for its button or its filters.
class AMetadata : public Engine::Counted {
public:
    class Icon;
    class Price;
    class Offer;
    class LocalizationParameters;
    class ColorParameter;
};

// Contains at most one object of each kind of metadata.
using MetadataCollection = Utils::TypeIndexedCollection<AMetadata>;
using MetadataList = std::vector<Engine::Ref<AMetadata>>;

// Base of metadata that consists of one value. TSelf is the derived class.
template <class TSelf, class T>
class AValueMetadata : public AMetadata {
public:
    explicit AValueMetadata(T value)
        : Value(std::move(value)) {}

    // The value, or a default one if there is no such metadata.
    static T GetOrDefault(const MetadataCollection& metadata) {
        const Engine::Ref<TSelf> found = metadata.TryGet<TSelf>();
        return found ? found->Value : T();
    }

    const T Value;
};

// The icon on the command's button.
class AMetadata::Icon final
    : public AValueMetadata<Icon, AddressableExtras::AddressableAsset<Engine::Sprite>> {
public:
    using AValueMetadata::AValueMetadata;
};

// The price of the command.
class AMetadata::Price final : public AValueMetadata<Price, std::optional<Store::OfferPriceData>> {
public:
    using AValueMetadata::AValueMetadata;
};

// The id of a store's offer, shown on the button.
class AMetadata::Offer final : public AValueMetadata<Offer, std::string> {
public:
    using AValueMetadata::AValueMetadata;
};

// The parameters for the command's label and for the reasons of its filters.
class AMetadata::LocalizationParameters final
    : public AValueMetadata<LocalizationParameters, std::vector<std::string>> {
public:
    using AValueMetadata::AValueMetadata;
};

// The button's colour, in place of the command's own.
class AMetadata::ColorParameter final : public AValueMetadata<ColorParameter, Engine::Color> {
public:
    using AValueMetadata::AValueMetadata;

    static Engine::Color GetOrDefault(const MetadataCollection& metadata) {
        const Engine::Ref<ColorParameter> found = metadata.TryGet<ColorParameter>();
        return found ? found->Value : Engine::Color::White;
    }
};

}

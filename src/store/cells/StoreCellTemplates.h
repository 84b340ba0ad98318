#pragma once

#include "foundation/values/SerializedValues.h"
#include "store/cells/StoreCellView.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// The templates for cards, by size and by whether the card is highlighted. The offer's tags decide on its
// template.
class StoreCellTemplates {
public:
    static constexpr char CURRENCY_OFFER_TAG[] = "currency";
    static constexpr char LARGE_SIZE_OFFER_TAG[] = "large";
    static constexpr char SMALL_SIZE_OFFER_TAG[] = "small";
    static constexpr char SPECIAL_OFFER_TAG[] = "special";
    static constexpr char DEFAULT_OFFER_TAG[] = "default";
    static constexpr char FREE_OFFER_TAG[] = "free";

    using Variants = Utils::SerializedDictionary<std::string, Engine::Handle<StoreCellView>>;

    Utils::SerializedDictionary<std::string, Variants> _bySize;

    // The template for the offer's card. Free offers may have one of their own.
    const Engine::Handle<StoreCellView>& For(const OfferData& offer) const {
        const auto has = [&](std::string_view tag) {
            return offer.Tags && std::ranges::find(*offer.Tags, tag) != offer.Tags->end();
        };
        if (has(FREE_OFFER_TAG) && _bySize.Contains(FREE_OFFER_TAG))
            return _bySize.At(FREE_OFFER_TAG).At(DEFAULT_OFFER_TAG);
        const char* const size = has(CURRENCY_OFFER_TAG)     ? CURRENCY_OFFER_TAG
                                 : has(LARGE_SIZE_OFFER_TAG) ? LARGE_SIZE_OFFER_TAG
                                                             : SMALL_SIZE_OFFER_TAG;
        return _bySize.At(size).At(has(SPECIAL_OFFER_TAG) ? SPECIAL_OFFER_TAG : DEFAULT_OFFER_TAG);
    }
};

}

/*
 * Converts the parsed catalogue document into the game's values, from the outside in: a group
 * converts its offers, an offer its product and price, and the price is resolved for the customer.
 * The results hold their own copies and do not depend on the document afterwards. An exception
 * from BuildPrice passes through all the callers here, so one offer without a matching product
 * ends the conversion of its whole group.
 */
#include "world/offers/StoreDocument.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::Store {

using WalletSystem::Currency;
using WalletSystem::Money;

ProductContentData ProductContent::ToProductContentData() const {
    std::vector<ProductItemData> items;
    for (const ProductItem& item : itemsV2)
        items.push_back(item.ToProductItemData());
    // Each call creates a new list, so converting the same content twice gives values that do not
    // compare equal.
    return {Money(Currency::HardCurrency, hardCurrency),
        std::make_shared<const std::vector<ProductItemData>>(std::move(items))};
}

OfferPriceData OfferPrice::ToOfferPriceData(const Customer& customer) const {
    if (kind == "IN_APP_PURCHASE")
        return IAPPrice{BuildPrice(customer)};
    if (kind == "SUBSCRIPTION")
        return SubscriptionPrice{BuildPrice(customer)};
    // Any other kind, including an empty one, ends up here. Both currencies are listed, even with
    // an amount of 0.
    return CurrencyPrice{
        Money(Money::Prices{{Currency::HardCurrency, hardCurrency}, {Currency::SoftCurrency, softCurrency}})};
}

SKUPrice OfferPrice::BuildPrice(const Customer& customer) const {
    for (const OfferSkus& platform : skuData) {
        if (platform.platform != customer.Platform)
            continue;
        for (const OfferSku& sku : platform.skus) {
            // The first entry for either country is taken, so the order in the document matters.
            // If a platform entry has no match, the search goes on with later entries for the same
            // platform.
            if (sku.country == customer.Location.country || sku.country == customer.DefaultCountry)
                return {sku.country, sku.sku};
        }
    }
    // Created before logging so that the log entry and the caller get the same error.
    const Engine::InvalidOperationError failure("Sequence contains no matching element");
    Engine::Log::Error(
        Engine::Format("Failed to get sku offer. The platform doesn't exists or the default country is "
                       "invalid. Details: {0}",
            failure));
    throw failure;
}

OfferData SubOffer::ToOfferData(const Customer& customer) const {
    return {.Id = offerId.value_or(""),
        .Revision = offerRevision,
        .Product = product.ToProductData(),
        .Tags = std::make_shared<const std::vector<std::string>>(display.tags),
        .Price = price.ToOfferPriceData(customer),
        .ExpiresAt = expiresAt,
        .PreviousOffer = nullptr};
}

OfferData Offer::ToOfferData(const Customer& customer) const {
    std::shared_ptr<const OfferData> previous;
    // The member previousOffer exists in any case; only its id tells whether the document has one.
    // An id that is present but empty still counts.
    if (previousOffer.offerId)
        previous = std::make_shared<const OfferData>(previousOffer.ToOfferData(customer));
    // The qualified name calls the conversion of the base; without it, this method would call
    // itself endlessly. The base leaves PreviousOffer empty, so it is set afterwards.
    OfferData offer = SubOffer::ToOfferData(customer);
    offer.PreviousOffer = std::move(previous);
    return offer;
}

OfferGroupData OfferGroup::ToOfferGroupData(const Customer& customer) const {
    std::vector<OfferData> converted;
    for (const Offer& offer : offers)
        converted.push_back(offer.ToOfferData(customer));
    return {offerGroupId, std::make_shared<const std::vector<OfferData>>(std::move(converted))};
}

}

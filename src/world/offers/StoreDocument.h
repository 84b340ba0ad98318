#pragma once

#include "engine/values/Json.h"
#include "foundation/downloads/GeolocationProvider.h"
#include "world/offers/OfferData.h"

// The published document of a store's catalogue, and its conversion to the values that the game uses.
namespace Quenlow::Zimbary::Gameplay::Store {

using QLCore::Utils::Geolocation::GeoLocation;

// The customer for whom an offer is converted. Platform and location determine which product of the
// platform's store is sold.
struct Customer {
    std::string Platform;
    GeoLocation Location;
    // The name that the catalogue uses for all other countries.
    std::string DefaultCountry;
};

struct ProductItem {
    std::int32_t itemId = 0;
    std::string itemType;
    std::int32_t quantity = 0;

    ProductItemData ToProductItemData() const { return {itemId, quantity}; }

    using Fields = Engine::JsonFields<&ProductItem::itemId, &ProductItem::itemType, &ProductItem::quantity>;
};

struct ProductContent {
    std::int32_t softCurrency = 0;
    std::int32_t hardCurrency = 0;
    std::vector<ProductItem> itemsV2;

    // The result has no soft currency.
    ProductContentData ToProductContentData() const;

    using Fields = Engine::JsonFields<&ProductContent::softCurrency, &ProductContent::hardCurrency,
        &ProductContent::itemsV2>;
};

struct Product {
    std::string id;
    std::string name;
    ProductContent content;

    ProductData ToProductData() const { return {id, name, content.ToProductContentData()}; }

    using Fields = Engine::JsonFields<&Product::id, &Product::name, &Product::content>;
};

struct OfferDisplay {
    std::vector<std::string> tags;

    using Fields = Engine::JsonFields<&OfferDisplay::tags>;
};

struct OfferSku {
    std::string country;
    std::string sku;

    using Fields = Engine::JsonFields<&OfferSku::country, &OfferSku::sku>;
};

struct OfferSkus {
    std::string platform;
    std::vector<OfferSku> skus;

    using Fields = Engine::JsonFields<&OfferSkus::platform, &OfferSkus::skus>;
};

struct OfferPrice {
    std::int32_t hardCurrency = 0;
    std::int32_t softCurrency = 0;
    std::vector<OfferSkus> skuData;
    // "IN_APP_PURCHASE" or "SUBSCRIPTION" for a product of the platform's store.
    std::string kind;

    // Throws InvalidOperationError if the platform's store has no product for the customer.
    OfferPriceData ToOfferPriceData(const Customer& customer) const;

    using Fields = Engine::JsonFields<&OfferPrice::hardCurrency, &OfferPrice::softCurrency,
        &OfferPrice::skuData, &OfferPrice::kind>;

private:
    SKUPrice BuildPrice(const Customer& customer) const;
};

struct SubOffer {
    // None if the document has no such offer.
    std::optional<std::string> offerId;
    std::int32_t offerRevision = 0;
    Product product;
    OfferDisplay display;
    OfferPrice price;
    std::string expiresAt;
    std::string launchesAt;

    OfferData ToOfferData(const Customer& customer) const;

    using Fields = Engine::JsonFields<&SubOffer::offerId, &SubOffer::offerRevision, &SubOffer::product,
        &SubOffer::display, &SubOffer::price, &SubOffer::expiresAt, &SubOffer::launchesAt>;
};

struct Offer : SubOffer {
    SubOffer previousOffer;

    OfferData ToOfferData(const Customer& customer) const;

    using Fields = SubOffer::Fields::And<&Offer::previousOffer>;
};

struct OfferGroup {
    std::string offerGroupId;
    std::vector<Offer> offers;

    OfferGroupData ToOfferGroupData(const Customer& customer) const;

    using Fields = Engine::JsonFields<&OfferGroup::offerGroupId, &OfferGroup::offers>;
};

// The whole document: FromJson<Store>(text).
struct Store {
    // The id of the publication; each one has a new id.
    std::int32_t publicationId = 0;
    std::string storeId;
    std::vector<OfferGroup> offerGroups;

    using Fields = Engine::JsonFields<&Store::publicationId, &Store::storeId, &Store::offerGroups>;
};

}

#pragma once

#include "engine/core/Clock.h"
#include "world/wallet/Money.h"

#include <variant>

// What the stores sell. Nothing changes these values after a catalogue was read. They are equal if all their
// members are; of lists, only the same one is.
namespace Quenlow::Zimbary::Gameplay::Store {

template <class T>
using ListOf = std::shared_ptr<const std::vector<T>>;

struct ProductItemData {
    // The global id.
    std::int32_t Id = 0;
    std::int32_t Quantity = 0;

    bool operator==(const ProductItemData&) const = default;
};

struct ProductContentData {
    // Hard currency only.
    WalletSystem::Money Currency;
    ListOf<ProductItemData> Items;

    bool operator==(const ProductContentData&) const = default;
};

struct ProductData {
    std::string Id;
    std::string Name;
    ProductContentData Content;

    bool operator==(const ProductData&) const = default;
};

// A price in the game's own currency.
struct CurrencyPrice {
    WalletSystem::Money Value;

    bool operator==(const CurrencyPrice&) const = default;
};

// A price as a product of the platform's store.
struct SKUPrice {
    std::string Country;
    std::string Sku;

    bool operator==(const SKUPrice&) const = default;
};

struct IAPPrice : SKUPrice {};

struct SubscriptionPrice : SKUPrice {};

using OfferPriceData = std::variant<CurrencyPrice, IAPPrice, SubscriptionPrice>;

class OfferPriceDataExtensions {
public:
    OfferPriceDataExtensions() = delete;

    // Stands where no price can be shown.
    static std::string ToCurrencyAndPriceString(const OfferPriceData&) { return "---"; }
};

// Something to buy, maybe for a limited time. Then it may take the place of another offer, which comes back
// afterwards. What asks for the time throws FormatError if the catalogue's date cannot be read.
struct OfferData {
    static constexpr std::string_view DATE_FORMAT = "yyyy-MM-ddTHH:mm:ssZ";
    static constexpr std::string_view DATE_FORMAT_COMPLETE = "yyyy-MM-ddTHH:mm:ss.ffZ";

    std::string Id;
    std::int32_t Revision = 0;
    ProductData Product;
    ListOf<std::string> Tags;
    OfferPriceData Price;
    // On the device's own clock; empty for an offer that stays.
    std::string ExpiresAt;
    // None, or an offer without a previous one.
    std::shared_ptr<const OfferData> PreviousOffer;

    // Whether it has not expired.
    bool IsValidOfferData() const;

    // Whether it or its previous offer has not expired.
    bool IsValidOfferDataRecursive() const;

    // The one of the two that counts now, if there is any.
    const OfferData& GetFirstValidOfferOnChain() const;

    // Whole seconds until it expires, cut toward zero; 0 if it never does.
    std::int64_t GetRemainingTimeInSeconds() const;

    friend bool operator==(const OfferData& a, const OfferData& b);
};

struct OfferGroupData {
    std::string Id;
    ListOf<OfferData> Offers;

    bool operator==(const OfferGroupData&) const = default;
};

}

#pragma once

#include "engine/core/Clock.h"
#include "world/wallet/Money.h"

#include <variant>

// What the stores sell. These values do not change after the catalogue was read. They are equal if all their
// members are equal; two lists are equal only if they are the same object.
namespace Quenlow::Zimbary::Gameplay::Store {

template <class T>
using ListOf = std::shared_ptr<const std::vector<T>>;

struct ProductItemData {
    // The global id of the item.
    std::int32_t Id = 0;
    std::int32_t Quantity = 0;

    bool operator==(const ProductItemData&) const = default;
};

struct ProductContentData {
    // Contains only hard currency.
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

// A price that is defined by a product of the platform's store.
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

    // The text for places where no price can be shown.
    static std::string ToCurrencyAndPriceString(const OfferPriceData&) { return "---"; }
};

// Something to buy, perhaps for a limited time. A limited offer may replace a previous one, which is valid
// again afterwards. Functions that check the time throw FormatError if the catalogue's date cannot be read.
struct OfferData {
    static constexpr std::string_view DATE_FORMAT = "yyyy-MM-ddTHH:mm:ssZ";
    static constexpr std::string_view DATE_FORMAT_COMPLETE = "yyyy-MM-ddTHH:mm:ss.ffZ";

    std::string Id;
    std::int32_t Revision = 0;
    ProductData Product;
    ListOf<std::string> Tags;
    OfferPriceData Price;
    // The expiry time, in the device's local time; empty for an offer without a limit.
    std::string ExpiresAt;
    // The offer that is valid after this one has expired, or none. It has no previous offer itself.
    std::shared_ptr<const OfferData> PreviousOffer;

    // Whether the offer has not expired.
    bool IsValidOfferData() const;

    // Whether the offer or its previous one has not expired.
    bool IsValidOfferDataRecursive() const;

    // This offer if it is valid or has no previous one, or else the previous one.
    const OfferData& GetFirstValidOfferOnChain() const;

    // Whole seconds until the offer expires, rounded toward zero; 0 if it never does.
    std::int64_t GetRemainingTimeInSeconds() const;

    friend bool operator==(const OfferData& a, const OfferData& b);
};

struct OfferGroupData {
    std::string Id;
    ListOf<OfferData> Offers;

    bool operator==(const OfferGroupData&) const = default;
};

}

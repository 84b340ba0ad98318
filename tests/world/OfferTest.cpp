/*
 * Reads offers from catalogue text and checks their contents, the choice of a store product,
 * expiry and equality. The helpers wrap a single offer into a whole store document and convert it
 * for one fixed customer, so each test writes just the part it cares about. The expiry tests
 * depend on the clock that the fixture sets, which makes it noon for the customer.
 */
#include "support/EngineTest.h"
#include "world/offers/StoreDocument.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::Store;
using namespace std::chrono;
using Quenlow::Zimbary::Gameplay::WalletSystem::Currency;
using testing::ElementsAre;
using testing::HasSubstr;

const Customer Portuguese = {"ANDROID", {"", "PT", 0}, "DEFAULT"};

OfferData Read(const std::string& offer) {
    const auto store = Engine::FromJson<Store>(R"({"offerGroups": [{"offers": [)" + offer + "]}]}");
    return store->offerGroups.at(0).ToOfferGroupData(Portuguese).Offers->at(0);
}

// An offer that is paid in the platform's store, with products for countries.
OfferData ReadSold(const std::string& kind, const std::string& skus) {
    // The product for the other platform comes first and has the customer's country, so choosing
    // by country without checking the platform would yield "wrong".
    return Read(R"({"price": {"kind": ")" + kind +
                R"(", "skuData": [)"
                R"({"platform": "OTHER", "skus": [{"country": "PT", "sku": "wrong"}]},)"
                R"({"platform": "ANDROID", "skus": [)" +
                skus + "]}]}}");
}

class OfferTest : public EngineTest {
protected:
    OfferTest() {
        // Expiry dates are compared with the device's local time.
        Engine::Clock::SetLocalOffset(2h);
        // 10:00 UTC plus the offset of two hours is 12:00 local time, and the expiry times below
        // are measured from there.
        Engine::Clock::SetUtcNow(sys_days(2024y / 3 / 7) + 10h);
    }

    static OfferData Until(std::string expiresAt) {
        OfferData offer;
        offer.ExpiresAt = std::move(expiresAt);
        return offer;
    }
};

TEST_F(OfferTest, IsReadFromTheCatalogue) {
    // The unknown field must not stop the reading. The previous offer has an empty id but a price,
    // which is enough to keep it.
    const OfferData offer = Read(R"({
        "offerId": "hat", "offerRevision": 3, "unknown": [1], "expiresAt": "2024-03-08T00:00:00Z",
        "product": {"id": "p", "name": "Hat", "content":
            {"softCurrency": 100, "hardCurrency": 0, "itemsV2": [{"itemId": 300001, "quantity": 2}]}},
        "display": {"tags": ["new"]},
        "price": {"hardCurrency": 50, "softCurrency": 0, "kind": "ANY"},
        "previousOffer": {"offerId": "", "price": {"hardCurrency": 80}}})");
    EXPECT_EQ(offer.Id, "hat");
    EXPECT_EQ(offer.Revision, 3);
    EXPECT_EQ(offer.Product.Name, "Hat");
    EXPECT_THAT(offer.Product.Content.Currency.Keys(), ElementsAre(Currency::HardCurrency));
    EXPECT_THAT(*offer.Product.Content.Items, ElementsAre(ProductItemData{300001, 2}));
    EXPECT_THAT(*offer.Tags, ElementsAre("new"));
    const auto& price = std::get<CurrencyPrice>(offer.Price).Value;
    // A price of 0 keeps its entry, so both currencies are listed.
    EXPECT_THAT(price.Keys(), ElementsAre(Currency::HardCurrency, Currency::SoftCurrency));
    EXPECT_THAT(price.Values(), ElementsAre(50, 0));
    // The test has to stop here if there is no previous offer, because the next line dereferences
    // it.
    ASSERT_TRUE(offer.PreviousOffer);
    EXPECT_EQ(std::get<CurrencyPrice>(offer.PreviousOffer->Price).Value[Currency::HardCurrency], 80);

    EXPECT_FALSE(Read("{}").PreviousOffer);
    // A revision alone doesn't make a previous offer.
    EXPECT_FALSE(Read(R"({"previousOffer": {"offerRevision": 1}})").PreviousOffer);
}

TEST_F(OfferTest, UsesTheFirstProductForTheCountryOrForAllCountries) {
    const std::string portugal = R"({"country": "PT", "sku": "pt"})";
    const std::string all = R"({"country": "DEFAULT", "sku": "all"})";
    const std::string spain = R"({"country": "ES", "sku": "es"})";
    // Spain is skipped, then Portugal comes before the product for all countries and wins. In the
    // next case the order is reversed and the general product wins, so the position in the list
    // decides and not the closer match.
    EXPECT_EQ(
        std::get<IAPPrice>(ReadSold("IN_APP_PURCHASE", spain + "," + portugal + "," + all).Price).Sku, "pt");
    const OfferPriceData price = ReadSold("SUBSCRIPTION", all + "," + portugal).Price;
    EXPECT_EQ(std::get<SubscriptionPrice>(price), (SubscriptionPrice{"DEFAULT", "all"}));
    // Country and product are the same, but a subscription never equals a one-time purchase, since
    // the kind is part of the comparison.
    EXPECT_NE(price, OfferPriceData(IAPPrice{"DEFAULT", "all"}));

    // Without a product for Portugal or for all countries, reading the offer fails and an error is
    // logged.
    EXPECT_THROW((void)ReadSold("IN_APP_PURCHASE", spain), Engine::InvalidOperationError);
    EXPECT_THAT(Logged(Engine::LogLevel::Error), ElementsAre(HasSubstr("Failed to get sku offer.")));
}

TEST_F(OfferTest, ExpiresOnceNoWholeSecondIsLeft) {
    // Fractions are cut off towards zero: 0.9 seconds left and 0.9 seconds past both give 0, and 0
    // is expired. An empty date also gives 0 but means that the offer doesn't expire, so the
    // remaining time alone can't decide validity.
    const std::vector<std::tuple<std::string, std::int64_t, bool>> cases = {
        {"", 0, true},
        {"2024-03-07T12:01:00Z", 60, true},
        {"2024-03-07T12:00:01.00Z", 1, true},
        {"2024-03-07T12:00:00.90Z", 0, false},
        {"2024-03-07T11:59:59.10Z", 0, false},
        {"2024-03-07T11:59:58Z", -2, false},
    };
    for (const auto& [expiresAt, seconds, isValid] : cases) {
        EXPECT_EQ(Until(expiresAt).GetRemainingTimeInSeconds(), seconds) << expiresAt;
        EXPECT_EQ(Until(expiresAt).IsValidOfferData(), isValid) << expiresAt;
    }
    // A fraction must have exactly two digits if it is there, so one or three fail. Impossible
    // dates, hour 24, year 0, a sign, a space instead of T and a small z are refused as well.
    for (const char* text : {"2024-03-07T12:00:00.0Z", "2024-03-07T12:00:00.000Z", "2024-03-07",
             "2024-02-30T12:00:00Z", "2024-03-07T24:00:00Z", "2024-03-07 12:00:00Z", "2024-03-07T12:00:00z",
             "0000-01-01T00:00:00Z", "+024-03-07T12:00:00Z"})
        EXPECT_THROW((void)Until(text).IsValidOfferData(), Engine::FormatError) << text;
}

TEST_F(OfferTest, AnExpiredDiscountIsReplacedByThePreviousOffer) {
    OfferData discount = Until("2024-03-07T12:00:02Z");
    // The previous offer has no expiry date and therefore stays valid.
    discount.PreviousOffer = std::make_shared<const OfferData>();
    // Addresses are compared because the method returns a reference into the chain, not a copy.
    // The offer must outlive that reference.
    EXPECT_EQ(&discount.GetFirstValidOfferOnChain(), &discount);
    // Two seconds use up the time that was left, so the discount itself is expired while its chain
    // is still valid.
    Turn(2);
    EXPECT_FALSE(discount.IsValidOfferData());
    EXPECT_TRUE(discount.IsValidOfferDataRecursive());
    EXPECT_EQ(&discount.GetFirstValidOfferOnChain(), discount.PreviousOffer.get());

    discount.PreviousOffer = nullptr;
    EXPECT_FALSE(discount.IsValidOfferDataRecursive());
}

TEST_F(OfferTest, IsEqualToItsCopiesOnly) {
    const std::string text = R"({"offerId": "a", "previousOffer": {"offerId": "b"}})";
    const OfferData offer = Read(text);
    OfferData copy = offer;
    // The previous offer now lives at another address but has the same contents, so the two are
    // compared by value.
    copy.PreviousOffer = std::make_shared<const OfferData>(*offer.PreviousOffer);
    EXPECT_EQ(offer, copy);
    copy.PreviousOffer = nullptr;
    EXPECT_NE(offer, copy);
    // Two readings of the same text aren't equal, so equality can't be used to find an offer again
    // after the catalogue was read anew.
    EXPECT_NE(offer, Read(text));
}

}

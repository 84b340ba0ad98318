/*
 * Pins down how amounts per currency are compared, added, multiplied, read from a server message
 * and observed, and how much two appearances may differ and still be equal. A currency without an
 * entry is worth 0 in comparisons, lookups and prices, but counting entries and TryGetValue still
 * tell it from a stored 0.
 */
#include "world/wallet/Money.h"
#include "foundation/values/ObservableValue.h"
#include "world/profile/Dna.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>

namespace {

using namespace Quenlow::Zimbary::Gameplay;
using ProfileSystem::Dna;
using Server::Generated::HardCurrency;
using Server::Generated::SoftCurrency;
using WalletSystem::Money;

TEST(MoneyTest, AMissingEntryIsWorthNothing) {
    const Money none;
    const Money zero(HardCurrency, 0);
    EXPECT_EQ(none, zero);
    EXPECT_EQ(none[SoftCurrency], 0);
    EXPECT_EQ(none.Count(), 0u);
    EXPECT_EQ(zero.Count(), 1u);
    EXPECT_FALSE(none.TryGetValue(HardCurrency));
    EXPECT_EQ(zero.TryGetValue(HardCurrency), 0);
    EXPECT_NE(none, Money(SoftCurrency, 1));
}

TEST(MoneyTest, CalculatesWithEachCurrency) {
    const Money hard(HardCurrency, 5);
    const Money sum = hard + Money(SoftCurrency, 3);
    EXPECT_THAT(sum.Keys(), testing::ElementsAre(HardCurrency, SoftCurrency));
    EXPECT_THAT(sum.Values(), testing::ElementsAre(5, 3));
    EXPECT_EQ((hard - Money(HardCurrency, 7))[HardCurrency], -2);
    EXPECT_EQ(3 * Money(SoftCurrency, 10), Money(SoftCurrency, 30));
    // Multiplying by 0 keeps the entry with the value 0.
    EXPECT_THAT((hard * 0).Keys(), testing::ElementsAre(HardCurrency));

    // Amounts wrap around on overflow: the maximum plus 1 becomes the minimum, and twice the
    // maximum is 2^32 - 2, which reads as -2.
    const Money most(HardCurrency, std::numeric_limits<int>::max());
    EXPECT_EQ((most + Money(HardCurrency, 1))[HardCurrency], std::numeric_limits<int>::min());
    EXPECT_EQ((most * 2)[HardCurrency], -2);
}

TEST(MoneyTest, AWalletCanAffordAPriceIfItCoversEachCurrency) {
    EXPECT_TRUE(Money::CanAfford({}, {}));
    EXPECT_TRUE(Money::CanAfford({}, Money(HardCurrency, 0)));
    EXPECT_TRUE(Money::CanAfford(Money(HardCurrency, 2), Money(HardCurrency, 2)));
    // Currencies aren't exchanged, so 100 of one can't pay for 1 of the other.
    EXPECT_FALSE(Money::CanAfford(Money(HardCurrency, 100), Money(SoftCurrency, 1)));
}

TEST(MoneyTest, ReadsAMessageThatListsEachCurrencyOnce) {
    Server::Generated::Money message;
    const auto add = [&](auto currency, int value) {
        auto& entry = *message.add_values();
        entry.set_key(currency);
        entry.set_value(value);
    };
    add(SoftCurrency, 7);
    add(HardCurrency, 5);
    // The entries keep the order of the message.
    EXPECT_THAT(Money(message).Keys(), testing::ElementsAre(SoftCurrency, HardCurrency));
    // A repeated currency is refused; its values are neither added nor replaced.
    add(HardCurrency, 7);
    EXPECT_THROW(Money{message}, Engine::ArgumentError);
}

TEST(MoneyTest, CanBeObserved) {
    Utils::ObservableValue<Money> wallet;
    int changes = 0;
    wallet.Changed().Subscribe([&](const Money&) { ++changes; });
    // The wallet starts empty, which equals a stored 0, so observers aren't told.
    wallet.SetValue(Money(HardCurrency, 0));
    EXPECT_EQ(changes, 0);
    wallet.SetValue(Money(HardCurrency, 1));
    EXPECT_EQ(changes, 1);
}

TEST(DnaTest, IgnoresInvisibleDifferences) {
    const Dna dna = {0.5F, {1, 2, 3, 4}, {5, 6, 7, 8}};
    // A difference of 0.009 in the first number and a different fourth channel, 4 against 99,
    // don't count. A difference of 0.02 or one step in the third channel does.
    EXPECT_EQ(dna, (Dna{0.509F, {1, 2, 3, 99}, {5, 6, 7, 8}}));
    EXPECT_NE(dna, (Dna{0.52F, {1, 2, 3, 4}, {5, 6, 7, 8}}));
    EXPECT_NE(dna, (Dna{0.5F, {1, 2, 3, 4}, {5, 6, 8, 8}}));
}

}

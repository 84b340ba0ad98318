#pragma once

#include "engine/values/OrderedMap.h"
#include "protocol/common.pb.h"
#include "protocol/Protocol.h"

namespace Quenlow::Zimbary::Gameplay::WalletSystem {

using Currency = Server::Generated::Currency;

// An amount of each in-game currency. A currency without an entry counts as 0. Amounts may be negative, and
// sums that do not fit wrap around. A value never changes after its construction.
class Money {
public:
    using Prices = Engine::OrderedMap<Currency, std::int32_t>;

    static constexpr std::array ALL_CURRENCIES = {Currency::HardCurrency, Currency::SoftCurrency};

    Money() = default;

    explicit Money(Prices prices)
        : _prices(std::move(prices)) {}

    // Throws ArgumentError if the message lists a currency twice.
    explicit Money(const Server::Generated::Money& message);

    Money(Currency currency, std::int32_t value) { _prices.Add(currency, value); }

    // The number of entries. Entries of 0 count, too.
    std::size_t Count() const { return _prices.Count(); }

    bool ContainsKey(Currency currency) const { return _prices.Contains(currency); }

    // The entry, or none.
    std::optional<std::int32_t> TryGetValue(Currency currency) const;

    // The amount; 0 without an entry.
    std::int32_t operator[](Currency currency) const { return _prices.ValueOr(currency, 0); }

    std::vector<Currency> Keys() const { return _prices.Keys(); }

    std::vector<std::int32_t> Values() const { return _prices.Values(); }

    // The entries, in the order in which they were added.
    Prices::const_iterator begin() const { return _prices.begin(); }

    Prices::const_iterator end() const { return _prices.end(); }

    static bool CanAfford(const Money& budget, const Money& price);

    friend Money operator+(const Money& a, const Money& b);
    friend Money operator-(const Money& a, const Money& b);
    friend Money operator*(const Money& money, std::int32_t factor);

    friend Money operator*(std::int32_t factor, const Money& money) { return money * factor; }

    // Whether the amounts of all currencies are equal.
    friend bool operator==(const Money& a, const Money& b);

private:
    Prices _prices;
};

}

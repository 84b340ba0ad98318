/*
 * Does arithmetic and comparisons on amounts in several currencies. Sums and differences run
 * through Combine, which works currency by currency, and products through a loop of their own. All
 * three compute with Wrapping, so an overflow wraps around instead of being undefined.
 */
#include "world/wallet/Money.h"

#include <functional>

namespace Quenlow::Zimbary::Gameplay::WalletSystem {

namespace {

// Computes with unsigned numbers, which wrap around. Signed overflow would be undefined.
template <class Operation>
std::int32_t Wrapping(std::int32_t a, std::int32_t b, Operation operation) {
    // For 3 - 5 the unsigned result is 4294967294, which converts back to -2. 2147483647 + 1
    // becomes -2147483648.
    return static_cast<std::int32_t>(operation(static_cast<std::uint32_t>(a), static_cast<std::uint32_t>(b)));
}

template <class Operation>
Money Combine(const Money& a, const Money& b, Operation operation) {
    Money::Prices prices;
    for (const auto& [currency, amount] : a)
        prices.Add(currency, amount);
    // A currency that only b has is combined with 0, so {} minus 5 coins gives -5. The result may
    // be negative, and preventing that is up to the caller.
    for (const auto& [currency, amount] : b)
        prices.Set(currency, Wrapping(prices.ValueOr(currency, 0), amount, operation));
    return Money(std::move(prices));
}

}

// Stops the build when the number of currencies in the server's enum changes and the list doesn't.
// operator== walks the list and would overlook an unlisted currency.
static_assert(Money::ALL_CURRENCIES.size() == Server::Generated::Currency_ARRAYSIZE);

Money::Money(const Server::Generated::Money& message) {
    for (const Server::Generated::CurrencyEntry& entry : message.values())
        _prices.Add(entry.key(), entry.value());
}

std::optional<std::int32_t> Money::TryGetValue(Currency currency) const {
    const std::int32_t* value = _prices.Find(currency);
    // Tells a currency without an entry (nullopt) from one whose entry is 0.
    return value ? std::optional(*value) : std::nullopt;
}

bool Money::CanAfford(const Money& budget, const Money& price) {
    // Each currency must suffice by itself, with no exchange between them. An exact amount is
    // enough: 100 pays for 100. An empty price can always be paid.
    return std::ranges::all_of(price, [&](const auto& entry) { return budget[entry.first] >= entry.second; });
}

Money operator+(const Money& a, const Money& b) {
    return Combine(a, b, std::plus());
}

Money operator-(const Money& a, const Money& b) {
    return Combine(a, b, std::minus());
}

Money operator*(const Money& money, std::int32_t factor) {
    Money::Prices prices;
    for (const auto& [currency, amount] : money)
        prices.Add(currency, Wrapping(amount, factor, std::multiplies()));
    return Money(std::move(prices));
}

bool operator==(const Money& a, const Money& b) {
    // Compares amounts over the fixed list and not the entries, so the order in which currencies
    // were added plays no part.
    return std::ranges::all_of(
        Money::ALL_CURRENCIES, [&](Currency currency) { return a[currency] == b[currency]; });
}

}

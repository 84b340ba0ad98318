#include "localserver/Profiles.h"

#include <fmt/format.h>

namespace LocalServer {

Protocol::Inventory Profile::Inventory() const {
    Protocol::Inventory inventory;
    const auto add = [&](Protocol::Currency currency, int amount) {
        Protocol::CurrencyEntry& entry = *inventory.mutable_wallet()->add_values();
        entry.set_key(currency);
        entry.set_value(amount);
    };
    add(Protocol::HardCurrency, Gems);
    add(Protocol::SoftCurrency, Coins);
    for (const auto& [item, quantity] : Items) {
        auto& entry = *inventory.add_itemidtoquantity();
        entry.set_key(item);
        entry.set_value(quantity);
    }
    return inventory;
}

std::string Profiles::FindByName(const std::string& hashedName) const {
    for (const auto& [userId, profile] : _profiles) {
        if (profile.Public && profile.Public->nickname() == hashedName)
            return userId;
    }
    return "";
}

std::string Profiles::FreeHash(const std::string& nickname) const {
    for (int hash = 1;; ++hash) {
        const std::string text = fmt::format("{:03}", hash);
        if (FindByName(nickname + "#" + text).empty())
            return text;
    }
}

}

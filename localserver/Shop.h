#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace LocalServer {

// An offer that is valid now.
struct Offer {
    // The price in gems, and the gems that the buyer gets beside the items.
    int Price = 0;
    int Gems = 0;
    std::vector<int> Items;
};

// The offers of the game's store. Each day another one costs half until midnight, so each day has its own
// catalogue. Thread-safe.
class Shop {
public:
    using Clock = std::function<std::chrono::local_seconds()>;

    // The clock shows the players' local time, which decides when it is midnight.
    explicit Shop(Clock now);

    // Today's catalogue as JSON.
    std::string Catalogue() const;

    // Finds an offer, or returns none if it is not valid. The revision of a discounted offer is valid on its
    // day only.
    std::optional<Offer> Find(std::string_view id, int revision) const;

    // The number of today's publication. There is one for each day.
    int Today() const;

private:
    const Clock _now;
};

// The time on this machine's wall clock.
std::chrono::local_seconds WallClock();

}

#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace LocalServer {

// Something that can be bought at this moment.
struct Offer {
    // In gems, like what it gives beside the items.
    int Price = 0;
    int Gems = 0;
    std::vector<int> Items;
};

// What the game's store sells. Each day another thing costs half until midnight, so each day has a catalogue
// of its own. For any thread.
class Shop {
public:
    using Clock = std::function<std::chrono::local_seconds()>;

    // Midnight is that of the players, whose clock this is.
    explicit Shop(Clock now);

    // What the game downloads today.
    std::string Catalogue() const;

    // What a player would buy who names this offer, or none if there is no such thing. A revision ends with
    // the discount that it stands for.
    std::optional<Offer> Find(std::string_view id, int revision) const;

private:
    // Each publication has the number of its day.
    int Today() const;

    const Clock _now;
};

// The time on this machine's wall clock.
std::chrono::local_seconds WallClock();

}

#include "localserver/Shop.h"

#include <array>
#include <ctime>
#include <fmt/chrono.h>
#include <nlohmann/json.hpp>

namespace LocalServer {

using namespace std::chrono;
using Json = nlohmann::ordered_json;

namespace {

struct Good {
    const char* Id;
    const char* Group;
    int Price = 0;
    std::vector<int> Items;
    int Gems = 0;
    std::vector<const char*> Tags;
    // Whether it can be the good that costs half for a day.
    bool CanBeReduced = false;
};

// The suffix of the offer that shows the price before the discount.
constexpr std::string_view RegularSuffix = "-regular";
constexpr int RegularRevision = 1;

constexpr std::array Groups = {
    "featured", "currencies_group", "avatar_group", "vehicle_group", "house_group", "other_group"};

const std::vector<Good>& Goods() {
    static const std::vector<Good> goods{
        {"gems-free", "currencies_group", 0, {}, 100, {"free", "currency"}},
        {"crown", "avatar_group", 150, {24}, 0, {}, true},
        {"wings", "avatar_group", 120, {122}, 0, {}, true},
        {"sunglasses", "avatar_group", 40, {42}, 0, {}, true},
        {"seaside-set", "avatar_group", 140, {23, 62, 103}, 0, {"large"}},
        {"bouncy-walk", "avatar_group", 80, {900'002}, 0, {}, true},
        {"villa", "house_group", 300, {500'004}},
        {"disco", "other_group", 50, {200'012}, 0, {}, true},
        {"roadster", "vehicle_group", 250, {600'003}},
        {"guitar", "other_group", 60, {100'021}, 0, {}, true},
        {"survival_pack", "other_group", 220, {100'025, 100'026, 66, 25, 105}, 0, {"large", "survival_pack"}},
        {"founders-pass", "other_group", 180, {300'001}, 0, {"large"}},
    };
    return goods;
}

// The good that costs half on this day.
const Good& Reduced(int day) {
    std::vector<const Good*> candidates;
    for (const Good& good : Goods()) {
        if (good.CanBeReduced)
            candidates.push_back(&good);
    }
    return *candidates[static_cast<std::size_t>(day) % candidates.size()];
}

Json ToJson(const Good& good, const std::string& id, int revision, int price) {
    Json items = Json::array();
    for (const int item : good.Items)
        items.push_back({{"itemId", item}, {"quantity", 1}});
    return {{"offerId", id}, {"offerRevision", revision},
        {"product", {{"id", good.Id}, {"name", good.Id},
                        {"content", {{"hardCurrency", good.Gems}, {"itemsV2", items}}}}},
        {"display", {{"tags", good.Tags}}}, {"price", {{"hardCurrency", price}, {"softCurrency", 0}}}};
}

}

Shop::Shop(Clock now)
    : _now(std::move(now)) {}

int Shop::Today() const {
    return static_cast<int>(floor<days>(_now()).time_since_epoch().count());
}

std::string Shop::Catalogue() const {
    const int today = Today();
    const Good& reduced = Reduced(today);
    Json groups = Json::array();
    for (const std::string_view group : Groups) {
        Json offers = Json::array();
        if (group == Groups.front()) {
            Json offer = ToJson(reduced, reduced.Id, today, reduced.Price / 2);
            offer["display"]["tags"].push_back("special");
            const sys_days midnight{days(today + 1)};
            offer["expiresAt"] = fmt::format("{:%Y-%m-%dT%H:%M:%SZ}", fmt::gmtime(sys_seconds(midnight)));
            offer["previousOffer"] =
                ToJson(reduced, reduced.Id + std::string(RegularSuffix), RegularRevision, reduced.Price);
            offers.push_back(offer);
        }
        for (const Good& good : Goods()) {
            if (good.Group == group && &good != &reduced)
                offers.push_back(ToJson(good, good.Id, RegularRevision, good.Price));
        }
        groups.push_back({{"offerGroupId", group}, {"offers", offers}});
    }
    return Json{{"publicationId", today}, {"storeId", "main-store"}, {"offerGroups", groups}}.dump();
}

std::optional<Offer> Shop::Find(std::string_view id, int revision) const {
    for (const Good& good : Goods()) {
        const bool isRegular =
            revision == RegularRevision && (id == good.Id || id == good.Id + std::string(RegularSuffix));
        const int today = Today();
        const bool isReduced = revision == today && id == good.Id && &good == &Reduced(today);
        if (isRegular || isReduced)
            return Offer{isReduced ? good.Price / 2 : good.Price, good.Gems, good.Items};
    }
    return {};
}

local_seconds WallClock() {
    const std::time_t now = std::time(nullptr);
    std::tm local = {};
    localtime_r(&now, &local);
    return local_seconds(seconds(now + local.tm_gmtoff));
}

}

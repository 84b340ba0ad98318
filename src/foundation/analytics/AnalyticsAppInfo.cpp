#include "foundation/analytics/AnalyticsAppInfo.h"

#include "engine/core/Clock.h"
#include "engine/values/Text.h"

namespace Vostra::VXCore::Analytics {

using Engine::ToLower;

namespace {

// The local time, for example "12/31/2024 18:05:09".
std::string LocalNowAsText() {
    const auto now = std::chrono::floor<std::chrono::seconds>(Engine::Clock::LocalNow());
    const auto day = std::chrono::floor<std::chrono::days>(now);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss time(now - day);
    return Engine::Format("{0:D2}/{1:D2}/{2:D4} {3:D2}:{4:D2}:{5:D2}", static_cast<unsigned>(date.month()),
        static_cast<unsigned>(date.day()), static_cast<int>(date.year()), time.hours().count(),
        time.minutes().count(), time.seconds().count());
}

}

AnalyticsAppInfo::AnalyticsAppInfo(std::string_view currentScreen, std::string_view previousScreen,
    MarketType market, std::string_view userId, int cumulativePurchases, std::string_view mediaNetwork,
    bool isSubscribed, std::string_view activeSubscriptionSku, int activeSubscriptionPeriod,
    std::string_view appVersion, std::string_view appLocale, bool isLoggedIn, std::string_view /*createdAt*/,
    std::string userGroup, std::string subscriptionStatus, int progressionLevel, int numberOfFriendsInRoom)
    : UserId(ToLower(userId))
    , CumulativePurchases(cumulativePurchases)
    , IsLoggedIn(isLoggedIn)
    , UserGroup(std::move(userGroup))
    , _currentScreen(ToLower(currentScreen))
    , _previousScreen(ToLower(previousScreen))
    , _sourceAppMarket(ToLower(Engine::ToText(market)))
    , _mediaNetwork(ToLower(mediaNetwork))
    , _activeSubscriptionSku(isSubscribed ? ToLower(activeSubscriptionSku) : "")
    , _activeSubscriptionPeriod(isSubscribed ? activeSubscriptionPeriod : -1)
    , _appVersion(ToLower(appVersion))
    , _appLocale(ToLower(appLocale))
    , _createdAt(LocalNowAsText())
    , _subscriptionStatus(std::move(subscriptionStatus))
    , _progressionLevel(progressionLevel)
    , _numberOfFriendsInRoom(numberOfFriendsInRoom) {}

}

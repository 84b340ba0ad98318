#pragma once

#include "engine/values/OrderedMap.h"

namespace Vostra::VXCore::Analytics {

// Information about the app and its user for analytics events. Most texts are converted to lower case.
class AnalyticsAppInfo {
public:
    enum class MarketType { Unknown, GooglePlay, AppleStore };

    // The name of the market becomes SourceAppMarket. createdAt is ignored; the time of the call is used
    // instead.
    AnalyticsAppInfo(std::string_view currentScreen, std::string_view previousScreen, MarketType market,
        std::string_view userId, int cumulativePurchases, std::string_view mediaNetwork, bool isSubscribed,
        std::string_view activeSubscriptionSku, int activeSubscriptionPeriod, std::string_view appVersion,
        std::string_view appLocale, bool isLoggedIn, std::string_view createdAt, std::string userGroup,
        std::string subscriptionStatus, int progressionLevel, int numberOfFriendsInRoom);

    const std::string& CurrentScreen() const { return _currentScreen; }

    const std::string& PreviousScreen() const { return _previousScreen; }

    const std::string& SourceAppMarket() const { return _sourceAppMarket; }

    const std::string& MediaNetwork() const { return _mediaNetwork; }

    // Empty without a subscription.
    const std::string& ActiveSubscriptionSku() const { return _activeSubscriptionSku; }

    // -1 without a subscription.
    int ActiveSubscriptionPeriod() const { return _activeSubscriptionPeriod; }

    const std::string& AppVersion() const { return _appVersion; }

    const std::string& AppLocale() const { return _appLocale; }

    // The local time at which the object was created.
    const std::string& CreatedAt() const { return _createdAt; }

    const std::string& SubscriptionStatus() const { return _subscriptionStatus; }

    int ProgressionLevel() const { return _progressionLevel; }

    int NumberOfFriendsInRoom() const { return _numberOfFriendsInRoom; }

    std::string UserId;
    int CumulativePurchases;
    bool IsLoggedIn;
    std::string UserGroup;
    // Added to the default parameters. An entry replaces the value above that has the same name.
    Engine::OrderedMap<std::string, std::string> CustomDefaultParameters;

private:
    std::string _currentScreen;
    std::string _previousScreen;
    std::string _sourceAppMarket;
    std::string _mediaNetwork;
    std::string _activeSubscriptionSku;
    int _activeSubscriptionPeriod;
    std::string _appVersion;
    std::string _appLocale;
    std::string _createdAt;
    std::string _subscriptionStatus;
    int _progressionLevel;
    int _numberOfFriendsInRoom;
};

}

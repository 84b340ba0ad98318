#pragma once

#include "engine/values/OrderedMap.h"

namespace Vostra::VXCore::Analytics {

// What the app says about itself and its user. Most texts are kept in lower case.
class AnalyticsAppInfo {
public:
    enum class MarketType { Unknown, GooglePlay, AppleStore };

    // The market's name is what SourceAppMarket becomes; createdAt is ignored for the time of this call.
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

    // The local time at which this was made.
    const std::string& CreatedAt() const { return _createdAt; }

    const std::string& SubscriptionStatus() const { return _subscriptionStatus; }

    int ProgressionLevel() const { return _progressionLevel; }

    int NumberOfFriendsInRoom() const { return _numberOfFriendsInRoom; }

    std::string UserId;
    int CumulativePurchases;
    bool IsLoggedIn;
    std::string UserGroup;
    // Join the default parameters, in place of those above that have the same name.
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

#pragma once

#include "ads/configuration/AdInitializationStrategy.h"
#include "ads/configuration/AdLocationConfig.h"
#include "ads/mediation/AdsMediationMediatorAdapter.h"

namespace Quenlow::Zimbary::Gameplay::Ads {

// The authored settings of the game's ads.
class AdsConfig final : public Engine::DataAsset {
public:
    int _minimumAgeForAdPersonalization = 0;
    Engine::Ref<AdsMediationIntegration::AdsMediationSdkInitConfig> _adsMediationSdkInitConfig;
    Engine::Ref<::QLCore::Ads::Strategies::BasicAdInitializationStrategy> _initializationStrategy;
    // The ad that is shown when the player enters a world.
    Engine::Ref<::QLCore::Ads::AdLocationConfig> _reloadableInterstitial;
    // The shortest time between two interstitials.
    float _minutesBetweenInterstitials = 0;
    // The rewarded ad that pays for renting a weapon.
    Engine::Ref<::QLCore::Ads::AdLocationConfig> _rentReward;

    int MinimumAgeForAdPersonalization() const { return _minimumAgeForAdPersonalization; }

    const auto& AdsMediationSdkInitConfig() const { return _adsMediationSdkInitConfig; }

    const auto& InitializationStrategy() const { return _initializationStrategy; }

    const auto& ReloadableInterstitial() const { return _reloadableInterstitial; }

    float MinutesBetweenInterstitials() const { return _minutesBetweenInterstitials; }

    const auto& RentReward() const { return _rentReward; }
};

}

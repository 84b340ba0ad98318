#pragma once

#include "ads/configuration/AdInitializationStrategy.h"
#include "ads/configuration/AdLocationConfig.h"
#include "ads/mediation/AdsMediationMediatorAdapter.h"

namespace Quenlow::Zimbary::Gameplay::Ads {

// The ads of the game, as they are authored.
class AdsConfig final : public Engine::DataAsset {
public:
    int _minimumAgeForAdPersonalization = 0;
    Engine::Ref<AdsMediationIntegration::AdsMediationSdkInitConfig> _adsMediationSdkInitConfig;
    Engine::Ref<::QLCore::Ads::Strategies::BasicAdInitializationStrategy> _initializationStrategy;
    // Where the player comes into a world, and how long it takes until there may be another ad.
    Engine::Ref<::QLCore::Ads::AdLocationConfig> _reloadableInterstitial;
    float _minutesBetweenInterstitials = 0;
    // Where he rents a weapon.
    Engine::Ref<::QLCore::Ads::AdLocationConfig> _rentReward;

    int MinimumAgeForAdPersonalization() const { return _minimumAgeForAdPersonalization; }

    const auto& AdsMediationSdkInitConfig() const { return _adsMediationSdkInitConfig; }

    const auto& InitializationStrategy() const { return _initializationStrategy; }

    const auto& ReloadableInterstitial() const { return _reloadableInterstitial; }

    float MinutesBetweenInterstitials() const { return _minutesBetweenInterstitials; }

    const auto& RentReward() const { return _rentReward; }
};

}

#pragma once

#include "ads/delegates/IQLMediatorAdapter.h"
#include "ads/mediation/AdMobContentRatingHelper.h"
#include "ads/mediation/AdsMediationSdk.h"

namespace AdsMediationIntegration {

using QLCore::Ads::AdConfig;

// The game's keys and ad slots in the mediation SDK.
class AdsMediationSdkInitConfig final : public Engine::DataAsset {
public:
    using AdConfigs = std::vector<Engine::Ref<AdConfig>>;

    std::string _androidAppKey;
    std::string _iosAppKey;
    AdConfigs _rewardedConfigs;
    AdConfigs _interstitialConfigs;
    AdConfigs _mediatedNetworks;
    AdConfigs MediatedNetworksFiltered;

    const AdConfigs& RewardedPlacementConfigs() const { return _rewardedConfigs; }

    const AdConfigs& InterstitialPlacementConfigs() const { return _interstitialConfigs; }

    const std::string& SdkKey() const { return _androidAppKey; }
};

// Starts the mediation SDK, and sets which ads the player may see.
class AdsMediationMediatorAdapter final : public Engine::Counted,
                                          public QLCore::Ads::Delegates::IQLMediatorAdapter {
public:
    // The user id is empty while nobody is signed in.
    AdsMediationMediatorAdapter(Engine::Ref<AdsMediationSdkInitConfig> initConfig, const std::string& userId);

    void Setup(QLCore::Ads::Delegates::IQLAdSystemDelegate& adSystemDelegate,
        const std::vector<Engine::Ref<AdConfig>>& adConfigs,
        Engine::Callback<void()> onInitializationFinish) override;

    void SetPersonalizedAdsPermission(bool allowPersonalizedAds, int userAge, bool allowDataUsageByGdpr,
        const std::string& countryCode) override;

    void OpenTestMenu() override;

    // Whether a user of this age may legally consent to the use of personal data. The country code is empty
    // if the country is unknown.
    static bool UserCanConsentToAccessToData(const std::string& countryCode, int userAge);

    static std::string GetAdmobContentRatingValue(int userAge, RuntimePlatform currentPlatform);

private:
    const Engine::Ref<AdsMediationSdkInitConfig> _initConfig;
};

}

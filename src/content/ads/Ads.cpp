#include "content/ads/Ads.h"

namespace Content {

using Engine::AssetOf;
using Engine::Ref;

void BuildRewardedSlot(AdConfig& slot) {
    slot._adIdAndroid = "local-rewarded";
    slot._adIdIos = slot._adIdAndroid;
    slot._adType = AdConfig::AdPlacementType::Rewarded;
}

void BuildInterstitialSlot(AdConfig& slot) {
    slot._adIdAndroid = "local-interstitial";
    slot._adIdIos = slot._adIdAndroid;
    slot._adType = AdConfig::AdPlacementType::Interstitial;
}

void BuildWorldEntry(AdLocationConfig& place) {
    place._location = "enter_world";
    place._adType = AdConfig::AdPlacementType::Interstitial;
}

void BuildWeaponRent(AdLocationConfig& place) {
    place._location = "rent_weapon";
    place._adType = AdConfig::AdPlacementType::Rewarded;
}

void BuildAdSlots(QLCore::Ads::Strategies::BasicAdInitializationStrategy& slots) {
    slots._rewardedAdConfig = Ref(&AssetOf(BuildRewardedSlot));
    slots._interstitialAdConfig = Ref(&AssetOf(BuildInterstitialSlot));
}

void BuildAdSdkConfig(AdsMediationIntegration::AdsMediationSdkInitConfig& config) {
    config._androidAppKey = "zimbary-local";
    config._iosAppKey = config._androidAppKey;
    config._rewardedConfigs = {Ref(&AssetOf(BuildRewardedSlot))};
    config._interstitialConfigs = {Ref(&AssetOf(BuildInterstitialSlot))};
}

void BuildAds(Quenlow::Zimbary::Gameplay::Ads::AdsConfig& config) {
    config._minimumAgeForAdPersonalization = 16;
    config._adsMediationSdkInitConfig = Ref(&AssetOf(BuildAdSdkConfig));
    config._initializationStrategy = Ref(&AssetOf(BuildAdSlots));
    config._reloadableInterstitial = Ref(&AssetOf(BuildWorldEntry));
    config._minutesBetweenInterstitials = 5;
    config._rentReward = Ref(&AssetOf(BuildWeaponRent));
}

}

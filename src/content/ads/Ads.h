#pragma once

#include "services/ads/AdsConfig.h"

namespace Content {

using QLCore::Ads::AdConfig;
using QLCore::Ads::AdLocationConfig;

// The two ad slots, and the places in the game that use them.
void BuildRewardedSlot(AdConfig& slot);
void BuildInterstitialSlot(AdConfig& slot);
void BuildWorldEntry(AdLocationConfig& place);
void BuildWeaponRent(AdLocationConfig& place);

void BuildAdSlots(QLCore::Ads::Strategies::BasicAdInitializationStrategy& slots);
void BuildAdSdkConfig(AdsMediationIntegration::AdsMediationSdkInitConfig& config);

// The ads configuration of the game.
void BuildAds(Quenlow::Zimbary::Gameplay::Ads::AdsConfig& config);

}

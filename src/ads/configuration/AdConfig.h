/*
 * Describes one ad slot as authored data: its network ids and its format, which other code reads
 * through the accessors.
 */
#pragma once

#include "engine/scene/DataAsset.h"

namespace QLCore::Ads {

// One slot for ads, as the ad network knows it.
class AdConfig final : public Engine::DataAsset {
public:
    enum class AdPlacementType { Interstitial, Banner, Rewarded, Unknown };
    enum class BannerAdPosition { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center };

    std::string _adIdIos;
    std::string _adIdAndroid;
    AdPlacementType _adType = AdPlacementType::Interstitial;

    // Returns a reference into this asset, so it is valid only while the asset lives.
    const std::string& AdId() const { return _adIdAndroid; }

    AdPlacementType AdType() const { return _adType; }
};

}

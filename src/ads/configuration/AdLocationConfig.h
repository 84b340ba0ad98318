#pragma once

#include "ads/configuration/AdConfig.h"
#include "engine/values/Format.h"

namespace QLCore::Ads {

// One place in the game where an ad is offered.
class AdLocationConfig final : public Engine::DataAsset {
public:
    // Names the place in logs and analytics.
    std::string _location;
    AdConfig::AdPlacementType _adType = AdConfig::AdPlacementType::Rewarded;
    AdConfig::BannerAdPosition _bannerAdPosition = AdConfig::BannerAdPosition::Top;

    const std::string& Location() const { return _location; }

    AdConfig::AdPlacementType AdPlacementType() const { return _adType; }

    AdConfig::BannerAdPosition AdPosition() const { return _bannerAdPosition; }

    std::string ToString() const {
        return Engine::Format(
            "[Location: {0}, AdPlacementType: {1}, AdPosition: {2}]", _location, _adType, _bannerAdPosition);
    }
};

}

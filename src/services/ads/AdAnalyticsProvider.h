#pragma once

#include "ads/delegates/IAdsAnalyticsProvider.h"

namespace Quenlow::Zimbary::Gameplay::Ads {

// Logs an analytics event for each event of an ad.
class AdAnalyticsProvider final : public Engine::Counted,
                                  public ::QLCore::Ads::AdTypes::IAdsAnalyticsProvider {
public:
    using RawAdData = ::QLCore::Ads::RawAdData;

    void LogAdRequest(const RawAdData& rawAdData) override;
    void LogAdCacheCompleted(const RawAdData& rawAdData) override;
    void LogAdImpressionThreadUnsafe(const RawAdData& rawAdData) override;
    void LogAdClicked(const RawAdData& rawAdData) override;
    void LogAdClosed(const RawAdData& rawAdData) override;

    void LogAdFallback(const RawAdData&) override {}

    void LogAdError(const RawAdData& rawAdData) override;
};

}

/*
 * Defines the calls through which ad events reach the host's analytics. The methods share one
 * signature so that AdAnalyticsListener can choose among them with a member pointer; a report with
 * other parameters would not fit its Report type.
 */
#pragma once

#include "ads/data/RawAdData.h"

namespace QLCore::Ads::AdTypes {

// The host's analytics, to which the library reports the events of ads.
class IAdsAnalyticsProvider {
public:
    virtual ~IAdsAnalyticsProvider() = default;
    virtual void LogAdRequest(const RawAdData& rawAdData) = 0;
    virtual void LogAdCacheCompleted(const RawAdData& rawAdData) = 0;
    virtual void LogAdImpressionThreadUnsafe(const RawAdData& rawAdData) = 0;
    virtual void LogAdClicked(const RawAdData& rawAdData) = 0;
    virtual void LogAdClosed(const RawAdData& rawAdData) = 0;
    virtual void LogAdFallback(const RawAdData& rawAdData) = 0;
    virtual void LogAdError(const RawAdData& rawAdData) = 0;
};

}

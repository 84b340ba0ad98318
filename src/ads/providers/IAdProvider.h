#pragma once

#include "ads/data/RawAdData.h"
#include "engine/core/Event.h"

namespace QLCore::Ads::AdTypes::Base {

class QLAdStateContext;

using AdEventPort = Engine::EventPort<void(RawAdData&)>;

// A source of ads of one format. It raises its events on the main thread.
class IAdProvider {
public:
    virtual ~IAdProvider() = default;

    virtual std::string Name() const = 0;

    // The event's data contains the ad unit's id.
    virtual AdEventPort& OnAdImpression() = 0;
    virtual AdEventPort& OnAdLoadedEvent() = 0;
    virtual AdEventPort& OnAdFailedToLoadEvent() = 0;
    virtual Engine::EventPort<void()>& OnAdExpiredEvent() = 0;
    virtual AdEventPort& OnAdShownEvent() = 0;
    virtual AdEventPort& OnAdClickedEvent() = 0;
    virtual AdEventPort& OnAdClosedEvent() = 0;
    virtual AdEventPort& OnAdFailedToPlayEvent() = 0;

    // Whether an ad could be shown now.
    virtual bool HasAd(const QLAdStateContext& context) = 0;
    // Starts to load an ad. The result comes as an event, perhaps inside the call.
    virtual void RequestAd(const QLAdStateContext& context) = 0;
    virtual void ShowAd(const QLAdStateContext& context) = 0;
};

class IRewardedAdProvider : public IAdProvider {
public:
    // Raised when an ad has become available or unavailable without a request.
    virtual Engine::EventPort<void(bool isAvailable)>& OnAdAvailabilityChanged() = 0;
    virtual AdEventPort& OnReceivedRewardEvent() = 0;
};

class IInterstitialAdProvider : public IAdProvider {};

}

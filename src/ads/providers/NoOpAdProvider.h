/*
 * Implements the ad provider interfaces without any ad network behind them. The base template
 * answers the common methods and reports each request as failed through _failedToLoad, the one
 * event that is ever raised. The two final classes supply the error code and decide what a show
 * does, since the template leaves ShowAd abstract.
 */
#pragma once

#include "ads/providers/IAdProvider.h"

namespace QLCore::Ads::AdTypes::Base {

// A provider for builds without an ad network: it never has an ad, and each request fails inside the call.
template <class TProvider>
class NoOpAdProvider : public Engine::Counted, public TProvider {
public:
    std::string Name() const override { return "no_op"; }

    AdEventPort& OnAdImpression() override { return _unused; }

    AdEventPort& OnAdLoadedEvent() override { return _unused; }

    // Has its own event, apart from _unused, so that a failed request reaches only the listeners
    // of this port.
    AdEventPort& OnAdFailedToLoadEvent() override { return _failedToLoad; }

    Engine::EventPort<void()>& OnAdExpiredEvent() override { return _expired; }

    AdEventPort& OnAdShownEvent() override { return _unused; }

    AdEventPort& OnAdClickedEvent() override { return _unused; }

    AdEventPort& OnAdClosedEvent() override { return _unused; }

    AdEventPort& OnAdFailedToPlayEvent() override { return _unused; }

    bool HasAd(const QLAdStateContext&) override { return false; }

    // Can't be defined inline here, because QLAdStateContext is only forward-declared in this
    // header.
    void RequestAd(const QLAdStateContext& context) override;

protected:
    // Only the pointer is stored, so the text must outlive the provider. Both subclasses pass
    // string literals.
    explicit NoOpAdProvider(const char* errorCode)
        : _errorCode(errorCode) {}

    // Stands for all events that are never raised.
    Engine::Event<void(RawAdData&)> _unused;

private:
    const char* const _errorCode;
    Engine::Event<void(RawAdData&)> _failedToLoad;
    Engine::Event<void()> _expired;
};

}

namespace QLCore::Ads::AdTypes::RewardedAds::Providers {

class NoOpRewardedAdProvider final : public Base::NoOpAdProvider<Base::IRewardedAdProvider> {
public:
    NoOpRewardedAdProvider()
        : NoOpAdProvider("999") {}

    Engine::EventPort<void(bool)>& OnAdAvailabilityChanged() override { return _availabilityChanged; }

    Base::AdEventPort& OnReceivedRewardEvent() override { return _unused; }

    // HasAd is always false, so a caller that checks it first does not get here.
    void ShowAd(const Base::QLAdStateContext&) override {
        throw Engine::InvalidOperationError("The noop ad provider has no ad to show.");
    }

private:
    Engine::Event<void(bool)> _availabilityChanged;
};

}

namespace QLCore::Ads::AdTypes::InterstitialAds::Providers {

class NoOpInterstitialAdProvider final : public Base::NoOpAdProvider<Base::IInterstitialAdProvider> {
public:
    NoOpInterstitialAdProvider()
        : NoOpAdProvider("NoOpEditor") {}

    // Does nothing and raises no event, unlike the rewarded version, which throws.
    void ShowAd(const Base::QLAdStateContext&) override {}
};

}

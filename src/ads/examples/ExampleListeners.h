/*
 * Turns ad events into output for the test scenes: a loading indicator, text on the screen and log
 * entries. The listeners receive the On... callbacks as an ad moves from loading to closing, and
 * the analytics provider receives the Log... reports. The two UI actors are engine components with
 * handles to objects of the scene, while the other classes work without such handles.
 */
#pragma once

#include "ads/delegates/IAdsAnalyticsProvider.h"
#include "ads/delegates/RewardedAdListeners.h"
#include "ads/examples/OutputStack.h"

namespace QLCore::Ads::Examples {

using Delegates::IQLInterstitialAdLifecycleListener;
using Delegates::IQLRewardedAdLifecycleListener;

// Shows the loading indicator while a rewarded ad is loading or playing.
class ExampleShowRewardedAdListener final : public Listener::AShowRewardedAdListener {
public:
    ExampleShowRewardedAdListener(Engine::Callback<void()> showLoading, Engine::Callback<void()> hideLoading)
        : _showLoading(std::move(showLoading))
        , _hideLoading(std::move(hideLoading)) {}

    // One ad can call _showLoading twice in a row, here and again in OnAdShow, with no
    // _hideLoading between. The callback must bear such repeats: one that counts its calls would
    // still stand at 1 after the single OnAdClosed.
    void OnAdLoading(RawAdData&) override { Call(_showLoading); }

    void OnAdShow(RawAdData&) override { Call(_showLoading); }

    void OnAdLoadingError(RawAdData&) override { Call(_hideLoading); }

    void OnAdShowingError(RawAdData&) override { Call(_hideLoading); }

    void OnAdClosed(RawAdData&) override { Call(_hideLoading); }

    void OnUserEarnedRewardFromAd(RawAdData& rawAdData) override;

private:
    // Either callback may be empty, and its events then do nothing.
    static void Call(const Engine::Callback<void()>& callback) {
        if (callback)
            callback();
    }

    const Engine::Callback<void()> _showLoading;
    const Engine::Callback<void()> _hideLoading;
};

class ExampleInterstitialAdListener final : public Engine::Counted,
                                            public IQLInterstitialAdLifecycleListener {};

// Writes each report to the log.
class ExampleAdsAnalyticsProvider final : public Engine::Counted, public AdTypes::IAdsAnalyticsProvider {
public:
    void LogAdRequest(const RawAdData& rawAdData) override { Log("LogAdRequest", rawAdData); }

    void LogAdCacheCompleted(const RawAdData& rawAdData) override { Log("LogAdCacheCompleted", rawAdData); }

    // The entry is logged as "LogAdImpression", without the method's suffix, so search the log for
    // the short form.
    void LogAdImpressionThreadUnsafe(const RawAdData& rawAdData) override {
        Log("LogAdImpression", rawAdData);
    }

    void LogAdClicked(const RawAdData& rawAdData) override { Log("LogAdClicked", rawAdData); }

    void LogAdClosed(const RawAdData& rawAdData) override { Log("LogAdClosed", rawAdData); }

    void LogAdFallback(const RawAdData& rawAdData) override { Log("LogAdFallback", rawAdData); }

    void LogAdError(const RawAdData& rawAdData) override { Log("LogAdError", rawAdData); }

private:
    static void Log(const char* report, const RawAdData& rawAdData);
};

// Shows the events of interstitials on the screen.
class ExampleInterstitialAdUIResponseActor final : public Engine::Component,
                                                   public IQLInterstitialAdLifecycleListener {
public:
    Engine::Handle<Utils::OutputStack> _outputStack;
    Engine::Handle<Engine::SceneNode> _loadingIndicator;

    // An ad that loads and plays normally arrives as OnAdRequest, OnAdLoading, OnAdLoaded,
    // OnAdWillAppear, OnAdShow and OnAdClosed. OnAdLoadingAvailable comes when the slot becomes
    // idle and the provider has no ad ready.
    void OnAdLoadingAvailable(RawAdData&) override;
    void OnAdRequest(RawAdData&) override;
    void OnAdLoading(RawAdData&) override;
    void OnAdLoaded(RawAdData&) override;
    // Can come without a new OnAdLoading: a ShowAd call during the wait after a failed load is
    // reported as a load error too.
    void OnAdLoadingError(RawAdData& rawAdData) override;
    void OnAdWillAppear(RawAdData&) override;
    void OnAdShow(RawAdData&) override;
    // Can follow OnAdWillAppear directly, without OnAdShow, when the provider no longer has the
    // ad.
    void OnAdShowingError(RawAdData&) override;
    void OnAdClicked(RawAdData&) override;
    // Comes from QLAdImpressionTracker and not from a state, so its place among the other events
    // depends on the provider.
    void OnAdImpression(RawAdData&) override;
    void OnAdClosed(RawAdData&) override;

private:
    void ShowIndicator(bool isShown);
};

// Shows the events of rewarded ads on the screen.
class ExampleRewardedAdUIResponseActor final : public Engine::Component,
                                               public IQLRewardedAdLifecycleListener {
public:
    Engine::Handle<Utils::OutputStack> _outputStack;

    void OnAdLoadingAvailable(RawAdData&) override;
    void OnAdLoading(RawAdData&) override;
    void OnAdLoaded(RawAdData&) override;
    void OnAdLoadingError(RawAdData& rawAdData) override;
    void OnAdWillAppear(RawAdData&) override;
    void OnAdShow(RawAdData&) override;
    void OnAdShowingError(RawAdData&) override;
    void OnAdClicked(RawAdData&) override;
    void OnUserEarnedRewardFromAd(RawAdData&) override;
    void OnAdImpression(RawAdData&) override;
    void OnAdClosed(RawAdData&) override;
    void OnAdUseFallback(RawAdData& rawAdData) override;
};

}

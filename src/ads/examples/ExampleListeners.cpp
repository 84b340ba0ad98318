/*
 * Shows the ad events of the example scene as text, so that their order can be followed while
 * testing. The two response actors write a line to the output stack for each event they handle
 * here, and the analytics provider and the reward listener write to the engine's log. The
 * interstitial actor also switches a loading indicator.
 */
#include "ads/examples/ExampleListeners.h"

#include "engine/core/Log.h"

namespace QLCore::Ads::Examples {

// An ad without a location config gives an empty name, so the message then ends after the colon.
void ExampleShowRewardedAdListener::OnUserEarnedRewardFromAd(RawAdData& rawAdData) {
    Engine::Log::Info("Rewarded ad acquired on location: " + rawAdData.Context.Location());
}

// Shared by the reports; the text in report tells them apart, between the type name in brackets
// and the full ad data.
void ExampleAdsAnalyticsProvider::Log(const char* report, const RawAdData& rawAdData) {
    Engine::Log::Info(Engine::Format(
        "[{0}] {1} - {2}", Engine::ShortTypeName<ExampleAdsAnalyticsProvider>(), report, rawAdData));
}

// Keeps the indicator and the log in step: true activates the node and logs "Show UI", false
// deactivates it and logs "Hide UI".
void ExampleInterstitialAdUIResponseActor::ShowIndicator(bool isShown) {
    _loadingIndicator->SetActive(isShown);
    Engine::Log::Info(isShown ? "Show UI" : "Hide UI");
}

void ExampleInterstitialAdUIResponseActor::OnAdLoadingAvailable(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Loading Available");
}

void ExampleInterstitialAdUIResponseActor::OnAdRequest(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Requested");
}

// Turns the indicator on. From here a loading error, a showing error or the closing of the ad
// turns it off again.
void ExampleInterstitialAdUIResponseActor::OnAdLoading(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Loading");
    ShowIndicator(true);
}

// Leaves the indicator as it is, so after OnAdLoading it stays on.
void ExampleInterstitialAdUIResponseActor::OnAdLoaded(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Loaded");
}

// Has to hide the indicator itself, because an ad that failed to load is not shown and so brings
// no close event to do it.
void ExampleInterstitialAdUIResponseActor::OnAdLoadingError(RawAdData& rawAdData) {
    _outputStack->StackLog("Interstitial Ad Loading Error: " + rawAdData.Error.Message);
    ShowIndicator(false);
}

void ExampleInterstitialAdUIResponseActor::OnAdWillAppear(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Will Appear");
}

// Activates the indicator again, which matters when an earlier event has hidden it since loading.
void ExampleInterstitialAdUIResponseActor::OnAdShow(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Show");
    ShowIndicator(true);
}

void ExampleInterstitialAdUIResponseActor::OnAdShowingError(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Showing Error");
    ShowIndicator(false);
}

void ExampleInterstitialAdUIResponseActor::OnAdClicked(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Clicked");
}

void ExampleInterstitialAdUIResponseActor::OnAdImpression(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Impression");
}

// Ends the normal course: loading turns the indicator on, showing keeps it on, and closing turns
// it off.
void ExampleInterstitialAdUIResponseActor::OnAdClosed(RawAdData&) {
    _outputStack->StackLog("Interstitial Ad Closed");
    ShowIndicator(false);
}

// The rewarded callbacks write text and leave the indicator alone; in the test scene,
// AdLifecycleLogTest passes callbacks for it with the request to show the ad.
void ExampleRewardedAdUIResponseActor::OnAdLoadingAvailable(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Loading Available");
}

void ExampleRewardedAdUIResponseActor::OnAdLoading(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Loading");
}

void ExampleRewardedAdUIResponseActor::OnAdLoaded(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Loaded");
}

void ExampleRewardedAdUIResponseActor::OnAdLoadingError(RawAdData& rawAdData) {
    _outputStack->StackLog("Rewarded Ad Loading Error: " + rawAdData.Error.Message);
}

void ExampleRewardedAdUIResponseActor::OnAdWillAppear(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Will Appear");
}

void ExampleRewardedAdUIResponseActor::OnAdShow(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Show");
}

void ExampleRewardedAdUIResponseActor::OnAdShowingError(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Showing Error");
}

void ExampleRewardedAdUIResponseActor::OnAdClicked(RawAdData&) {
    _outputStack->StackLog("Rewarded Clicked");
}

// Records the reward as an event of its own, separate from the closing of the ad, so the output
// shows which of the two arrived first.
void ExampleRewardedAdUIResponseActor::OnUserEarnedRewardFromAd(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad User Earned Reward");
}

void ExampleRewardedAdUIResponseActor::OnAdImpression(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Impression");
}

void ExampleRewardedAdUIResponseActor::OnAdClosed(RawAdData&) {
    _outputStack->StackLog("Rewarded Ad Closed");
}

// Takes the reason from the error part of the same event data, so whoever raises the event has to
// fill in that message; if it is empty, nothing follows the colon.
void ExampleRewardedAdUIResponseActor::OnAdUseFallback(RawAdData& rawAdData) {
    _outputStack->StackLog("Rewarded Ad use fallback because: " + rawAdData.Error.Message);
}

}

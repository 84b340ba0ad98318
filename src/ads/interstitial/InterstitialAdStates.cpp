/*
 * Implements what an interstitial does in each state. On entry a state raises its events,
 * subscribes to the provider and may ask it for something; the provider's answers come back as
 * events, which the state reports and turns into a signal. A signal is handled inside the call
 * that sends it, so the current state may already be left when SendSignal returns. The number of
 * failed loads lives in the shared context, where Loading raises it, LoadingFailedDowntime reads
 * it and Loaded clears it.
 */
#include "ads/interstitial/InterstitialAdStates.h"

#include "engine/tasks/Waits.h"

namespace QLCore::Ads::AdTypes::InterstitialAds::States {

using namespace Engine;
using Base::IAdProvider;

void InterstitialIdleState::OnEnter() {
    InterstitialState::OnEnter();
    SubscribeUntilExit(&IAdProvider::OnAdLoadedEvent, this, &InterstitialIdleState::OnLoaded);
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    if (Context->AdProvider->HasAd(*Context)) {
        Context->AdEvents->AdRequest.Invoke(*data);
        Context->SendSignal(InterstitialAdSignal::Loaded);
    } else {
        Context->AdEvents->AdLoadingAvailable.Invoke(*data);
    }
}

void InterstitialLoadingState::OnEnter() {
    InterstitialState::OnEnter();
    // Must come before the data is created, so that AdRequest and AdLoading already carry the new
    // id.
    Context->CreateOpportunityId();
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    Context->AdEvents->AdRequest.Invoke(*data);
    Context->AdEvents->AdLoading.Invoke(*data);
    // Both subscriptions must exist before RequestAd. If the provider answered inside that call,
    // the answer would otherwise be missed, and this state has no time limit to end it.
    SubscribeUntilExit(&IAdProvider::OnAdLoadedEvent, this, &InterstitialLoadingState::OnLoaded);
    SubscribeUntilExit(&IAdProvider::OnAdFailedToLoadEvent, this, &InterstitialLoadingState::OnFailed);
    if (Context->AdProvider->HasAd(*Context))
        Context->SendSignal(InterstitialAdSignal::Loaded);
    else
        Context->AdProvider->RequestAd(*Context);
}

void InterstitialLoadingState::OnFailed(RawAdData& data) {
    Context->StampLocation(data);
    Context->AdEvents->AdFailedToLoad.Invoke(data);
    // Counted before the signal, because the next state reads the count as it is entered.
    Context->TrackRetry();
    Context->SendSignal(InterstitialAdSignal::LoadingFailedDowntime);
}

void InterstitialLoadedState::OnEnter() {
    InterstitialState::OnEnter();
    // Ends the row of failures, so the next failed load waits 2 seconds again instead of
    // continuing from the old count.
    Context->ResetRetries();
    Context->AdEvents->AdLoaded.Invoke(*Context->ConvertToRawAdData());
    SubscribeUntilExit(&IAdProvider::OnAdExpiredEvent, this, &InterstitialLoadedState::OnExpired);
}

void InterstitialLoadingFailedState::OnEnter() {
    InterstitialState::OnEnter();
    // The count already includes the failure that led here: the first one gives 2 seconds, the
    // second 4, and the sixth and later ones 64. This wait is the only way out of the state, since
    // the machine accepts just Idle here.
    EndAfter(Base::StateUtils::RetryDelay(Context->RetriesCount())).Forget();
}

void InterstitialLoadingFailedState::OnExit() {
    InterstitialState::OnExit();
    QLAdLogger::LogAd(QLAdLogType::Info, "Interstitial Loading Failed state -> On exit", "Interstitial");
}

Task<> InterstitialLoadingFailedState::EndAfter(float seconds) {
    co_await RealDelay(static_cast<double>(seconds));
    Context->SendSignal(InterstitialAdSignal::Idle);
}

void InterstitialShowingState::OnEnter() {
    InterstitialState::OnEnter();
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    Context->AdEvents->AdWillAppear.Invoke(*data);
    // The loaded ad may be gone by now, so the provider is asked again after AdWillAppear.
    // Listeners then get AdFailedToShow without an AdShow.
    if (!Context->AdProvider->HasAd(*Context)) {
        Context->AdEvents->AdFailedToShow.Invoke(*data);
        Context->SendSignal(InterstitialAdSignal::Idle);
        // The signal has already made the machine leave this state. Subscriptions added after that
        // would miss the clean-up in OnExit.
        return;
    }
    // Subscribed before ShowAd, so that a failure or close reported inside that call is not lost.
    SubscribeUntilExit(&IAdProvider::OnAdClickedEvent, this, &InterstitialShowingState::OnClicked);
    SubscribeUntilExit(&IAdProvider::OnAdClosedEvent, this, &InterstitialShowingState::OnClosed);
    SubscribeUntilExit(&IAdProvider::OnAdFailedToPlayEvent, this, &InterstitialShowingState::OnFailedToPlay);
    SubscribeUntilExit(&IAdProvider::OnAdExpiredEvent, this, &InterstitialShowingState::OnExpired);
    Context->AdEvents->AdShow.Invoke(*data);
    Context->AdProvider->ShowAd(*Context);
}

void InterstitialShowingState::OnClicked(RawAdData& data) {
    Context->StampOpportunity(data);
    Context->AdEvents->AdClicked.Invoke(data);
}

void InterstitialShowingState::OnClosed(RawAdData& data) {
    Context->StampOpportunity(data);
    Context->AdEvents->AdClosed.Invoke(data);
    Context->SendSignal(InterstitialAdSignal::Idle);
}

void InterstitialShowingState::OnFailedToPlay(RawAdData& data) {
    Context->StampLocation(data);
    Context->AdEvents->AdFailedToShow.Invoke(data);
    Context->SendSignal(InterstitialAdSignal::Idle);
}

// The expiry event brings no data, so it is created from the context. An ad that expires while
// showing counts as a failure to show.
void InterstitialShowingState::OnExpired() {
    Context->AdEvents->AdFailedToShow.Invoke(*Context->ConvertToRawAdData());
    Context->SendSignal(InterstitialAdSignal::Idle);
}

}

/*
 * Takes a rewarded ad from request to close: the states subscribe to provider events, report to
 * AdEvents and send signals that move the machine on. A signal is handled inside SendSignal, so
 * the next state may already have been entered when the call returns; little or nothing should
 * follow it. The provider, the retry count, the reward flag and the closed ad live in the shared
 * context and outlast a single state. Timers belong to one stay in a state and are cancelled on
 * exit.
 */
#include "ads/rewarded/RewardedAdStates.h"

#include "engine/tasks/Waits.h"

namespace QLCore::Ads::AdTypes::RewardedAds::States {

using namespace Engine;
using Base::IAdProvider;

namespace {

// Applies to each loading state separately, so a default attempt followed by a fallback attempt
// can take up to 20 seconds.
constexpr int LoadTimeoutMillis = 10000;
// The seconds that a closed ad waits for its reward.
constexpr double RewardTimeout = 5.1;

}

void RewardedAdIdleState::OnEnter() {
    RewardedAdState::OnEnter();
    Context->ResetOpportunityId();
    // Comes before HasAd and the event data, which both use the provider selected here.
    Context->TrySwapToDefaultProvider();
    // Showing is left only for Idle, so this reset gives each show a flag that starts as false.
    Context->ReceivedReward = false;
    SubscribeUntilExit(&IAdProvider::OnAdLoadedEvent, this, &RewardedAdIdleState::OnRewardedVideoLoaded);
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    if (!Context->AdProvider->HasAd(*Context)) {
        Context->AdEvents->AdLoadingAvailable.Invoke(*data);
        return;
    }
    Context->CreateOpportunityId();
    Context->AdEvents->AdRequest.Invoke(*data);
    Context->SendSignal(RewardedAdSignal::Loaded);
}

// The provider has loaded an ad without a request from Loading. The opportunity id is created
// before the signal, because Loaded is entered inside SendSignal.
void RewardedAdIdleState::OnRewardedVideoLoaded(RawAdData&) {
    Context->CreateOpportunityId();
    Context->SendSignal(RewardedAdSignal::Loaded);
}

void RewardedAdLoadingState::OnEnter() {
    RewardedAdState::OnEnter();
    // The provider may answer inside this call. Then the state has been left, and its source is cancelled.
    const CancellationSource timeout;
    _timeout = timeout;
    SetupOpportunity();
    // Subscribes before RequestAd, since an answer given inside that call would otherwise be
    // missed.
    SubscribeUntilExit(&IAdProvider::OnAdLoadedEvent, this, &RewardedAdLoadingState::OnRewardedVideoLoaded);
    SubscribeUntilExit(
        &IAdProvider::OnAdFailedToLoadEvent, this, &RewardedAdLoadingState::OnRewardedVideoFailedEvent);
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    Context->AdEvents->AdRequest.Invoke(*data);
    Context->AdEvents->AdLoading.Invoke(*data);
    if (Context->AdProvider->HasAd(*Context)) {
        Context->SendSignal(RewardedAdSignal::Loaded);
        return;
    }
    // In availability mode no request is sent; the state waits for the provider's report, under
    // the same time limit.
    if (Context->RewardedAdAvailabilityModeOn)
        SubscribeUntilExit(&IRewardedAdProvider::OnAdAvailabilityChanged, this,
            &RewardedAdLoadingState::OnAvailabilityChanged);
    else
        Context->AdProvider->RequestAd(*Context);
    // Uses the local source, not _timeout. If RequestAd has already led out of this state and back
    // into it, _timeout belongs to the new stay, while the local one is cancelled.
    FailAfterTimeout(timeout.Token()).Forget();
}

void RewardedAdLoadingState::OnExit() {
    RewardedAdState::OnExit();
    _timeout.Cancel();
}

void RewardedAdLoadingState::OnRewardedVideoLoaded(RawAdData&) {
    Context->SendSignal(RewardedAdSignal::Loaded);
}

void RewardedAdLoadingState::OnAvailabilityChanged(bool isAvailable) {
    if (isAvailable)
        Context->SendSignal(RewardedAdSignal::Loaded);
}

// Also handles the timeout. If the fallback may be used, the failure is reported but TrackRetry is
// not called; that happens in GiveUp, if the fallback fails as well. LoadingFallback overrides
// this method and gives up directly.
void RewardedAdLoadingState::OnRewardedVideoFailedEvent(RawAdData& data) {
    if (!Context->CanFallbackProvider()) {
        GiveUp(data);
        return;
    }
    Context->StampOpportunity(data);
    Context->AdEvents->AdFailedToLoad.Invoke(data);
    Context->AdEvents->AdUseFallback.Invoke(data);
    Context->SendSignal(RewardedAdSignal::LoadingDefaultFailed);
}

void RewardedAdLoadingState::GiveUp(RawAdData& data) {
    Context->StampLocation(data);
    data.Context.Retries = Context->RetriesCount();
    Context->AdEvents->AdFailedToLoad.Invoke(data);
    // Runs after the event, which thus carries the count from before this failure, and before the
    // signal, because the downtime computes its delay from the new count.
    Context->TrackRetry();
    Context->SendSignal(RewardedAdSignal::LoadingFailedDowntime);
}

// Treats a silent provider like a failed one: after 10000 / 1000.0 = 10 seconds it builds the
// error data itself and passes it to the virtual failure handler.
Task<> RewardedAdLoadingState::FailAfterTimeout(CancellationToken cancelled) {
    co_await RealDelay(LoadTimeoutMillis / 1000.0, cancelled);
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    data->Error.Code = "408";
    data->Error.Message = Format("{0}ms load timeout", LoadTimeoutMillis);
    data->Error.AdLoadFailureInfo = "Ad forced to be cancelled since it took too long to load";
    OnRewardedVideoFailedEvent(*data);
}

void RewardedAdLoadingFallbackState::OnEnter() {
    // Must precede the base's OnEnter, which asks and requests from the current provider. If the
    // fallback may not be used, the provider stays as it is.
    Context->SwapToFallbackProvider();
    RewardedAdLoadingState::OnEnter();
}

void RewardedAdLoadingFallbackState::SetupOpportunity() {
    // Coming from Loading, the id created there is kept. Coming straight from Idle, there may be
    // none yet.
    if (Context->OpportunityId.empty())
        Context->CreateOpportunityId();
}

void RewardedAdLoadedState::OnEnter() {
    RewardedAdState::OnEnter();
    // Reset before the event data is built, so AdLoaded carries the reset count. Later failures
    // have to reach the fallback threshold anew.
    Context->ResetRetries();
    SubscribeUntilExit(&IAdProvider::OnAdExpiredEvent, this, &RewardedAdLoadedState::OnExpired);
    Context->AdEvents->AdLoaded.Invoke(*Context->ConvertToRawAdData());
    if (Context->RewardedAdAvailabilityModeOn)
        SubscribeUntilExit(&IRewardedAdProvider::OnAdAvailabilityChanged, this,
            &RewardedAdLoadedState::OnAvailabilityChanged);
}

void RewardedAdLoadedState::OnAvailabilityChanged(bool isAvailable) {
    if (!isAvailable)
        OnExpired();
}

void RewardedAdLoadingFailedDowntimeState::OnEnter() {
    RewardedAdState::OnEnter();
    // Each stay needs a new source, because OnExit has cancelled the previous one.
    _downtime = CancellationSource();
    if (Context->RewardedAdAvailabilityModeOn)
        SubscribeUntilExit(&IRewardedAdProvider::OnAdAvailabilityChanged, this,
            &RewardedAdLoadingFailedDowntimeState::OnAvailabilityChanged);
    EndAfter(Base::StateUtils::RetryDelay(Context->RetriesCount()), _downtime.Token()).Forget();
}

void RewardedAdLoadingFailedDowntimeState::OnExit() {
    RewardedAdState::OnExit();
    _downtime.Cancel();
}

// Ends the downtime early. Idle then checks HasAd and moves on to Loaded if the provider has the
// ad.
void RewardedAdLoadingFailedDowntimeState::OnAvailabilityChanged(bool isAvailable) {
    if (isAvailable)
        Context->SendSignal(RewardedAdSignal::Idle);
}

Task<> RewardedAdLoadingFailedDowntimeState::EndAfter(float seconds, CancellationToken cancelled) {
    co_await RealDelay(static_cast<double>(seconds), cancelled);
    Context->SendSignal(RewardedAdSignal::Idle);
}

void RewardedAdShowingState::OnEnter() {
    RewardedAdState::OnEnter();
    const Ref<RawAdData> data = Context->ConvertToRawAdData();
    // The ad may have gone since Loaded was entered, so it is checked again before AdWillAppear is
    // reported.
    if (!Context->AdProvider->HasAd(*Context)) {
        Context->AdEvents->AdFailedToShow.Invoke(*data);
        Context->SendSignal(RewardedAdSignal::Idle);
        return;
    }
    Context->AdEvents->AdWillAppear.Invoke(*data);
    SubscribeUntilExit(&IAdProvider::OnAdClickedEvent, this, &RewardedAdShowingState::OnClicked);
    SubscribeUntilExit(&IAdProvider::OnAdFailedToPlayEvent, this, &RewardedAdShowingState::OnFailedToPlay);
    SubscribeUntilExit(
        &IRewardedAdProvider::OnReceivedRewardEvent, this, &RewardedAdShowingState::OnReceivedReward);
    SubscribeUntilExit(&IAdProvider::OnAdClosedEvent, this, &RewardedAdShowingState::OnClosed);
    SubscribeUntilExit(&IAdProvider::OnAdExpiredEvent, this, &RewardedAdShowingState::OnExpired);
    Context->AdEvents->AdShow.Invoke(*data);
    Context->AdProvider->ShowAd(*Context);
}

// Reports AdClosed for whatever reason the state is left, provided that the ad was closed. A show
// that failed before any close has no ClosedAd and reports none. The exchange empties the field
// before handlers run.
void RewardedAdShowingState::OnExit() {
    RewardedAdState::OnExit();
    _rewardWait.Cancel();
    if (const Ref<RawAdData> data = std::exchange(Context->ClosedAd, nullptr))
        Context->AdEvents->AdClosed.Invoke(*data);
}

void RewardedAdShowingState::OnClicked(RawAdData& data) {
    Context->StampOpportunity(data);
    Context->AdEvents->AdClicked.Invoke(data);
}

void RewardedAdShowingState::OnFailedToPlay(RawAdData& data) {
    Context->StampLocation(data);
    Context->AdEvents->AdFailedToShow.Invoke(data);
    Context->SendSignal(RewardedAdSignal::Idle);
}

// Only the first reward of a show counts. If the ad is still open, the state stays until OnClosed;
// if it is already closed, the reward ends the wait, so UserEarnedReward comes before AdClosed.
void RewardedAdShowingState::OnReceivedReward(RawAdData& data) {
    if (std::exchange(Context->ReceivedReward, true))
        return;
    Context->StampLocation(data);
    Context->AdEvents->UserEarnedReward.Invoke(data);
    if (Context->ClosedAd)
        Context->SendSignal(RewardedAdSignal::Idle);
}

// Keeps the data for OnExit, which reports the close. Without a reward the state stays 5.1 seconds
// more: a reward after 2 seconds ends it at once, and with none AdClosed follows when the time is
// up.
void RewardedAdShowingState::OnClosed(RawAdData& data) {
    if (Context->ClosedAd)
        return;
    Context->StampOpportunity(data);
    Context->ClosedAd = Ref(&data);
    if (Context->ReceivedReward) {
        Context->SendSignal(RewardedAdSignal::Idle);
        return;
    }
    _rewardWait = CancellationSource();
    EndRewardWait(_rewardWait.Token()).Forget();
}

void RewardedAdShowingState::OnExpired() {
    Context->AdEvents->AdFailedToShow.Invoke(*Context->ConvertToRawAdData());
    Context->SendSignal(RewardedAdSignal::Idle);
}

Task<> RewardedAdShowingState::EndRewardWait(CancellationToken cancelled) {
    co_await RealDelay(RewardTimeout, cancelled);
    Context->SendSignal(RewardedAdSignal::Idle);
}

}

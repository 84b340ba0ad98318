/*
 * Turns load and show requests into signals for a state machine, after checking which signals its
 * current state accepts. The context holds the location and the provider, and the events object
 * passes results to the general listener, the analytics and the listener of the current show. A
 * show without a ready ad subscribes _loadToShowListener, which sends the Show signal once the
 * load succeeds. Location and listener are set before a signal is sent, so that the events it
 * causes find the new ones.
 */
#include "ads/rewarded/QLRewardedAdWrapper.h"

#include "ads/QLAdLogger.h"
#include "engine/core/Log.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

using namespace Engine;
using State = RewardedAdStateMachine::State;

// The callbacks below hold the wrapper weakly, since it owns the objects that hold them.
QLRewardedAdWrapper::QLRewardedAdWrapper(Ref<AdConfig> config, Ref<IQLRewardedAdLifecycleListener> listener,
    Ref<IAdsAnalyticsProvider> adsAnalyticsProvider, Ref<RewardedAdProviderGroup> rewardedAdProviderGroup,
    Ref<IQLAdLifecycleDelegate> qlAdLifecycleDelegate, bool rewardedAdAvailabilityModeOn)
    : _adLifecycleDelegate(std::move(qlAdLifecycleDelegate)) {
    const Handle<QLRewardedAdWrapper> self(this);
    _context = Make<RewardedAdStateContext>(
        std::move(config), _events,
        [self](RewardedAdSignal signal) {
            if (self)
                self->OnSignalReceived(signal);
        },
        std::move(rewardedAdProviderGroup),
        Callback<ForcedProvider()>(_adLifecycleDelegate.Get(), &IQLAdLifecycleDelegate::ForceProvider),
        rewardedAdAvailabilityModeOn);
    _stateMachine = Make<RewardedAdStateMachine>(State::Idle, _context);
    _impressionTracker = Make<QLAdImpressionTracker>(_context, _events);
    _events->Subscribe(listener);
    _events->Subscribe(
        Make<Analytics::RewardedAdAnalyticsListener>(std::move(adsAnalyticsProvider), _context));
    const auto endFlow = [self] {
        if (self)
            self->_events->Unsubscribe(self->_loadToShowListener);
    };
    // Only created here. ShowOnceLoaded subscribes it when a show has to wait, and endFlow
    // unsubscribes it when the load fails or the ad appears.
    _loadToShowListener = Make<RewardedAdLoadToShowListener>(
        [self, endFlow] {
            if (self)
                self->OnSignalReceived(RewardedAdSignal::Show);
            endFlow();
        },
        endFlow);
}

// The context receives its signal callback before the state machine exists, hence the null check.
void QLRewardedAdWrapper::OnSignalReceived(RewardedAdSignal signal) {
    if (_stateMachine)
        _stateMachine->ProcessSignal(signal);
}

// Keeps at most one show listener subscribed. LoadAd passes null to drop the previous one.
void QLRewardedAdWrapper::SetShowListener(const Ref<IQLRewardedAdLifecycleListener>& listener) {
    _events->Unsubscribe(_showListener);
    _showListener = listener;
    _events->Subscribe(_showListener);
}

void QLRewardedAdWrapper::TriggerLoadWithExpectedProvider() {
    // The swap must come first, because the choice of signal depends on the provider that is
    // current afterwards.
    _context->TrySwapToDefaultProvider();
    _stateMachine->ProcessSignal(
        _context->IsOnFallbackProvider() ? RewardedAdSignal::LoadFallback : RewardedAdSignal::Load);
}

void QLRewardedAdWrapper::LoadAd(const Ref<AdLocationConfig>& adLocationConfig) {
    const std::optional<State> state = _stateMachine->CurrentState();
    // The ad that is playing keeps its listener and location.
    if (state != State::Showing) {
        SetShowListener(nullptr);
        _context->UpdateLocation(adLocationConfig);
    }
    if (_stateMachine->CanReachNextState(RewardedAdSignal::Load)) {
        TriggerLoadWithExpectedProvider();
        return;
    }
    // A rejected load is only logged, and no listener is told.
    QLAdLogger::LogAd(
        QLAdLogType::Info, state == State::Loaded ? "Ad already loaded" : "Invalid state", "Rewarded");
}

// Unsubscribing first leaves a single subscription when several shows wait for the same load, so
// the load sends one Show signal.
void QLRewardedAdWrapper::ShowOnceLoaded() {
    _events->Unsubscribe(_loadToShowListener);
    _events->Subscribe(_loadToShowListener);
}

void QLRewardedAdWrapper::ShowAd(
    const Ref<AdLocationConfig>& adLocationConfig, const Ref<IQLRewardedAdLifecycleListener>& listener) {
    // Takes the machine out of the wait for a reward. The state must be read after this, or the
    // show would be judged by the old one.
    if (_context->ClosedAd)
        _stateMachine->ProcessSignal(RewardedAdSignal::Idle);
    const std::optional<State> state = _stateMachine->CurrentState();
    // Returns before the location and listener are changed, so the ad that is playing keeps its
    // own.
    if (!state || state == State::Showing) {
        Log::Exception(std::make_exception_ptr(InvalidOperationError(
            "Ad can't be shown from the state it is currently in. " + Format("Current state: {0}", state))));
        return;
    }
    _context->UpdateLocation(adLocationConfig);
    SetShowListener(listener);
    if (_stateMachine->CanReachNextState(RewardedAdSignal::Show)) {
        _stateMachine->ProcessSignal(RewardedAdSignal::Show);
        return;
    }
    // Must precede the load, whose result may arrive inside the call.
    ShowOnceLoaded();
    if (_stateMachine->CanReachNextState(RewardedAdSignal::Load))
        TriggerLoadWithExpectedProvider();
    else
        listener->OnAdLoading(*_context->ConvertToRawAdData());
}

// The listener is called directly and is not subscribed, so an earlier show listener stays in
// place.
void QLRewardedAdWrapper::ForceFailShowAd(
    const Ref<AdLocationConfig>& locationConfig, const Ref<IQLRewardedAdLifecycleListener>& listener) {
    _context->UpdateLocation(locationConfig);
    _stateMachine->ProcessSignal(RewardedAdSignal::ForceIdle);
    listener->OnAdShowingError(*_context->ConvertToRawAdData());
}

std::string QLRewardedAdWrapper::CurrentAdProvider() const {
    // A forced provider counts only in Idle. In other states the answer is the context's current
    // provider.
    if (_stateMachine->CurrentState() == State::Idle) {
        const ForcedProvider forced = _adLifecycleDelegate->ForceProvider();
        // A forced name that is neither a default provider nor the fallback is ignored.
        if (forced.IsForced &&
            (_context->IsADefaultProvider(forced.Name) || _context->IsFallbackProvider(forced.Name)))
            return forced.Name;
    }
    return _context->AdProvider->Name();
}

}

/*
 * Connects the parts of one interstitial slot and turns calls to LoadAd and ShowAd into signals.
 * The context, the state machine and the impression tracker share one events object, through which
 * the listeners hear what happens. The listener and the analytics given to the constructor stay
 * subscribed, while the listener given to ShowAd is replaced by later calls.
 */
#include "ads/interstitial/QLInterstitialAdWrapper.h"

#include "ads/analytics/AdAnalyticsListeners.h"
#include "ads/QLAdLogger.h"
#include "engine/core/Log.h"

namespace QLCore::Ads::AdTypes::InterstitialAds {

using namespace Engine;
using State = InterstitialAdStateMachine::State;

QLInterstitialAdWrapper::QLInterstitialAdWrapper(Ref<AdConfig> config,
    const Ref<IQLInterstitialAdLifecycleListener>& listener, Ref<IAdsAnalyticsProvider> adsAnalyticsProvider,
    Ref<IInterstitialAdProvider> interstitialAdProvider) {
    // Made first, because it needs the provider's name and the provider is moved into the context
    // below.
    const auto analyticsListener = Make<InterstitialAdAnalyticsListener>(
        std::move(adsAnalyticsProvider), interstitialAdProvider->Name());
    // The wrapper holds the context, so the context must not hold the wrapper.
    _context = Make<InterstitialAdStateContext>(
        std::move(config), _events,
        [self = Handle(this)](InterstitialAdSignal signal) {
            // The machine enters Idle while it is being constructed, and Idle may send Loaded at
            // once. _stateMachine is still empty then, so that signal is dropped; a later Load
            // finds the ready ad through HasAd.
            if (self && self->_stateMachine)
                self->_stateMachine->ProcessSignal(signal);
        },
        std::move(interstitialAdProvider));
    _impressionTracker = Make<QLAdImpressionTracker>(_context, _events);
    _stateMachine = Make<InterstitialAdStateMachine>(State::Idle, _context);
    _events->Subscribe(listener);
    _events->Subscribe(analyticsListener);
}

void QLInterstitialAdWrapper::SetShowListener(const Ref<IQLInterstitialAdLifecycleListener>& listener) {
    // The old listener must go before the field is overwritten, or it would keep receiving events
    // of later ads.
    _events->Unsubscribe(_showListener);
    _showListener = listener;
    _events->Subscribe(_showListener);
}

void QLInterstitialAdWrapper::LoadAd(const Ref<AdLocationConfig>& adLocationConfig) {
    const std::optional<State> state = _stateMachine->CurrentState();
    // The ad that is playing keeps its listener and location.
    if (state != State::Showing) {
        SetShowListener(nullptr);
        _context->UpdateLocation(adLocationConfig);
    }
    // Outside Idle the request is only logged and raises no event. The location set above still
    // applies, so a call in Loaded changes the location that later events carry.
    if (_stateMachine->CanReachNextState(InterstitialAdSignal::Load))
        _stateMachine->ProcessSignal(InterstitialAdSignal::Load);
    else
        QLAdLogger::LogAd(
            QLAdLogType::Info, state == State::Loaded ? "Ad already loaded" : "Invalid state", "");
}

void QLInterstitialAdWrapper::ShowAd(
    const Ref<AdLocationConfig>& adLocationConfig, const Ref<IQLInterstitialAdLifecycleListener>& listener) {
    const std::optional<State> state = _stateMachine->CurrentState();
    // Idle, Loading and Showing end here: the error is logged, and the given listener is not
    // subscribed and hears nothing.
    if (state != State::Loaded && state != State::LoadingFailedDowntime) {
        Log::Exception(std::make_exception_ptr(InvalidOperationError(
            "Ad can't be shown from the state it is currently in. " + Format("Current state: {0}", state))));
        return;
    }
    // Location and listener must be set before the signal, because Showing raises AdWillAppear
    // inside ProcessSignal.
    _context->UpdateLocation(adLocationConfig);
    SetShowListener(listener);
    if (state == State::Loaded) {
        _stateMachine->ProcessSignal(InterstitialAdSignal::Show);
        return;
    }
    // Only LoadingFailedDowntime is left here. The new listener is already subscribed, so it
    // learns why nothing is shown, and the state does not change.
    const Ref<RawAdData> data = _context->ConvertToRawAdData();
    data->Error.Message = "Ad load is on downtime, please wait before calling it again";
    _events->AdFailedToLoad.Invoke(*data);
}

}

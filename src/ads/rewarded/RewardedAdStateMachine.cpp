/*
 * Defines which state object serves each machine state and which signal leads from one state to
 * another. The states send the signals through the context they share, and the table decides where
 * each signal leads.
 */
#include "ads/rewarded/RewardedAdStateMachine.h"

#include "ads/rewarded/RewardedAdStates.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

using namespace States;
using Engine::Make;

// Each enumerator of RewardedAdMachineState has its object here, so a new one needs an entry too.
// The initial state is entered in the body, after the base has received the states.
RewardedAdStateMachine::RewardedAdStateMachine(
    State initialState, const Engine::Ref<RewardedAdStateContext>& context)
    : ClassyFiniteStateMachine({
          {State::Idle, Make<RewardedAdIdleState>(context)},
          {State::Loading, Make<RewardedAdLoadingState>(context)},
          {State::LoadingFallback, Make<RewardedAdLoadingFallbackState>(context)},
          {State::Loaded, Make<RewardedAdLoadedState>(context)},
          {State::LoadingFailedDowntime, Make<RewardedAdLoadingFailedDowntimeState>(context)},
          {State::Showing, Make<RewardedAdShowingState>(context)},
      }) {
    EnterNextState(initialState);
}

// A full round with fallback goes Idle, Load, Loading, LoadingDefaultFailed, LoadingFallback,
// Loaded, Show, Showing, Idle. LoadingFallback has no entry for LoadingDefaultFailed, so a failed
// fallback leads to the downtime and not to another fallback. ForceIdle is absent because
// AnyStateTransitions covers it.
auto RewardedAdStateMachine::Transitions() const -> std::map<StateTransition, State> {
    return {
        {{State::Idle, Signal::Load}, State::Loading},
        {{State::Idle, Signal::LoadFallback}, State::LoadingFallback},
        {{State::Idle, Signal::Loaded}, State::Loaded},
        {{State::Loading, Signal::Loaded}, State::Loaded},
        {{State::Loading, Signal::LoadingDefaultFailed}, State::LoadingFallback},
        {{State::Loading, Signal::LoadingFailedDowntime}, State::LoadingFailedDowntime},
        {{State::LoadingFallback, Signal::Loaded}, State::Loaded},
        {{State::LoadingFallback, Signal::LoadingFailedDowntime}, State::LoadingFailedDowntime},
        {{State::LoadingFailedDowntime, Signal::Idle}, State::Idle},
        {{State::LoadingFailedDowntime, Signal::Load}, State::Loading},
        {{State::Loaded, Signal::Show}, State::Showing},
        {{State::Loaded, Signal::Expired}, State::Idle},
        {{State::Showing, Signal::Idle}, State::Idle},
    };
}

}

/*
 * Creates the state objects of an interstitial, which share one context, and defines the moves
 * between them. A normal ad goes from Idle through Loading, Loaded and Showing back to Idle. A
 * failed load goes from Loading through LoadingFailedDowntime to Idle.
 */
#include "ads/interstitial/InterstitialAdStateMachine.h"

#include "ads/interstitial/InterstitialAdStates.h"

namespace QLCore::Ads::AdTypes::InterstitialAds {

using namespace States;
using Engine::Make;

InterstitialAdStateMachine::InterstitialAdStateMachine(
    State initialState, const Engine::Ref<InterstitialAdStateContext>& context)
    : ClassyFiniteStateMachine({
          {State::Idle, Make<InterstitialIdleState>(context)},
          {State::Loading, Make<InterstitialLoadingState>(context)},
          {State::LoadingFailedDowntime, Make<InterstitialLoadingFailedState>(context)},
          {State::Loaded, Make<InterstitialLoadedState>(context)},
          {State::Showing, Make<InterstitialShowingState>(context)},
      }) {
    EnterNextState(initialState);
}

// Load has an entry for Idle alone and Show for Loaded alone, which is why the wrapper checks the
// state before it sends either. Idle can also go straight to Loaded, when the provider has an ad
// without being asked.
auto InterstitialAdStateMachine::Transitions() const -> std::map<StateTransition, State> {
    return {
        {{State::Idle, Signal::Load}, State::Loading},
        {{State::Idle, Signal::Loaded}, State::Loaded},
        {{State::Loading, Signal::Loaded}, State::Loaded},
        {{State::Loading, Signal::LoadingFailedDowntime}, State::LoadingFailedDowntime},
        {{State::LoadingFailedDowntime, Signal::Idle}, State::Idle},
        {{State::Loaded, Signal::Expired}, State::Idle},
        {{State::Loaded, Signal::Show}, State::Showing},
        {{State::Showing, Signal::Idle}, State::Idle},
    };
}

}

/*
 * Declares the states and signals of an interstitial and the machine that connects them.
 */
#pragma once

#include "foundation/machine/ClassyFiniteStateMachine.h"

namespace QLCore::Ads::AdTypes::InterstitialAds {

// Only declared, because the context's header includes this one for InterstitialAdSignal;
// including it here would make a cycle.
class InterstitialAdStateContext;

enum class InterstitialAdMachineState { Idle, Loading, LoadingFailedDowntime, Loaded, Showing };
// Load and Show are requests from the wrapper. The others are sent by the states, and some share
// their name with the state they lead to.
enum class InterstitialAdSignal { Idle, Load, LoadingFailedDowntime, Loaded, Show, Expired };

// The states of an interstitial, from loading to closing.
class InterstitialAdStateMachine final
    : public Vostra::VXCore::Utils::FiniteStateMachine::ClassyFiniteStateMachine<InterstitialAdMachineState,
          InterstitialAdSignal> {
public:
    using State = InterstitialAdMachineState;
    using Signal = InterstitialAdSignal;

    InterstitialAdStateMachine(State initialState, const Engine::Ref<InterstitialAdStateContext>& context);

protected:
    std::map<StateTransition, State> Transitions() const override;

    std::map<Signal, State> AnyStateTransitions() const override { return {}; }
};

}

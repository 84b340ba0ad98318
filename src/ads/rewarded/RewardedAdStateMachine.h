/*
 * Declares the states and signals of a rewarded ad and the machine that connects them. Transitions
 * holds the moves that depend on the current state, and AnyStateTransitions those that don't.
 */
#pragma once

#include "foundation/machine/ClassyFiniteStateMachine.h"

namespace QLCore::Ads::AdTypes::RewardedAds {

// Only declared, because the context's header includes this one for RewardedAdSignal and an
// include here would be circular.
class RewardedAdStateContext;

enum class RewardedAdMachineState { Idle, Loading, LoadingFallback, Loaded, LoadingFailedDowntime, Showing };

enum class RewardedAdSignal {
    Load,
    Show,
    LoadingDefaultFailed,
    LoadingFailedDowntime,
    Loaded,
    Idle,
    Expired,
    ForceIdle,
    LoadFallback
};

// The states of a rewarded ad, from loading to closing.
class RewardedAdStateMachine final
    : public Vostra::VXCore::Utils::FiniteStateMachine::ClassyFiniteStateMachine<RewardedAdMachineState,
          RewardedAdSignal> {
public:
    using State = RewardedAdMachineState;
    using Signal = RewardedAdSignal;

    RewardedAdStateMachine(State initialState, const Engine::Ref<RewardedAdStateContext>& context);

protected:
    std::map<StateTransition, State> Transitions() const override;

    // ForceIdle leads to Idle whatever the current state is.
    std::map<Signal, State> AnyStateTransitions() const override {
        return {{Signal::ForceIdle, State::Idle}};
    }
};

}

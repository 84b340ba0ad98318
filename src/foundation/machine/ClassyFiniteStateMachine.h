#pragma once

#include "engine/scene/Component.h"
#include "engine/values/TypeName.h"

#include <map>
#include <optional>

namespace Vostra::VXCore::Utils::FiniteStateMachine {

// What a machine does when it comes into one of its states, while it is there, and when it leaves.
class ClassyFiniteState : public Engine::Counted {
public:
    virtual void OnEnter() = 0;
    virtual void OnExit() = 0;

    // Runs on the machine's runner for as long as the state is the current one.
    virtual Engine::Routine OnUpdate() { return {}; }
};

// A state machine driven by signals. A subclass gives it the states and two tables of transitions, and lets
// it enter the first state at the end of its constructor. A state may send the next signal while it is being
// entered: that transition then runs to its end first.
template <Engine::Enumeration TState, Engine::Enumeration TSignal>
class ClassyFiniteStateMachine : public Engine::Counted {
public:
    // None only until the first state has been entered.
    const std::optional<TState>& CurrentState() const { return _currentState; }

    // Whether the signal would be heeded now.
    bool CanReachNextState(TSignal signal) const { return NextState(signal).has_value(); }

    // Moves on as the tables tell; a signal without a transition is ignored. The current state can be entered
    // anew.
    void ProcessSignal(TSignal signal) {
        if (const std::optional<TState> next = NextState(signal))
            EnterNextState(*next);
    }

protected:
    using States = std::map<TState, Engine::Ref<ClassyFiniteState>>;

    struct StateTransition {
        TState CurrentState;
        TSignal NextStateSignal;

        auto operator<=>(const StateTransition&) const = default;
    };

    // Without a runner, or on one that is not active, the states' updates do not run.
    explicit ClassyFiniteStateMachine(States states, Engine::Handle<Engine::Component> runner = nullptr)
        : _states(std::move(states))
        , _runner(std::move(runner)) {}

    // Leaves the current state, if any, and enters this one. Does nothing if the machine has no such state.
    void EnterNextState(TState next) {
        const Engine::Ref<ClassyFiniteState> state = StateOf(next);
        if (!state)
            return;
        if (_runner)
            _update.Stop();
        if (_currentState) {
            if (const auto current = StateOf(*_currentState))
                current->OnExit();
        }
        _currentState = next;
        const int entry = ++_entries;
        state->OnEnter();
        // The state, or its update's first step, may have moved the machine on.
        if (!_runner || !_runner->IsOnActiveNode() || entry != _entries)
            return;
        const Engine::RoutineHandle update = _runner->StartRoutine(state->OnUpdate());
        if (entry == _entries)
            _update = update;
        else
            update.Stop();
    }

    virtual std::map<StateTransition, TState> Transitions() const = 0;

    // Transitions from whatever state is the current one. They go before the others.
    virtual std::map<TSignal, TState> AnyStateTransitions() const = 0;

private:
    std::optional<TState> NextState(TSignal signal) const {
        if (!_currentState)
            return {};
        const std::map<TSignal, TState> fromAny = AnyStateTransitions();
        if (const auto found = fromAny.find(signal); found != fromAny.end())
            return found->second;
        const std::map<StateTransition, TState> transitions = Transitions();
        const auto found = transitions.find({*_currentState, signal});
        return found == transitions.end() ? std::nullopt : std::optional(found->second);
    }

    Engine::Ref<ClassyFiniteState> StateOf(TState state) const {
        const auto found = _states.find(state);
        return found == _states.end() ? nullptr : found->second;
    }

    const States _states;
    const Engine::Handle<Engine::Component> _runner;
    std::optional<TState> _currentState;
    Engine::RoutineHandle _update;
    int _entries = 0;
};

}

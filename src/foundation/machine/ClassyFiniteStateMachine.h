#pragma once

#include "engine/scene/Component.h"
#include "engine/values/TypeName.h"

#include <map>
#include <optional>

namespace Vostra::VXCore::Utils::FiniteStateMachine {

// A state of a machine, with callbacks for entering, updating and leaving it.
class ClassyFiniteState : public Engine::Counted {
public:
    virtual void OnEnter() = 0;
    virtual void OnExit() = 0;

    // Runs on the machine's runner while the state is the current one.
    virtual Engine::Routine OnUpdate() { return {}; }
};

// A state machine driven by signals. A subclass provides the states and two tables of transitions, and enters
// the first state at the end of its constructor. A state may send a signal from OnEnter; that transition is
// completed before ProcessSignal returns.
template <Engine::Enumeration TState, Engine::Enumeration TSignal>
class ClassyFiniteStateMachine : public Engine::Counted {
public:
    // None until the first state has been entered.
    const std::optional<TState>& CurrentState() const { return _currentState; }

    // Whether the signal has a transition from the current state.
    bool CanReachNextState(TSignal signal) const { return NextState(signal).has_value(); }

    // Performs the transition for the signal; a signal without one is ignored. A transition may lead to the
    // current state, which is then left and entered again.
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

    // Without an active runner, OnUpdate of the states does not run.
    explicit ClassyFiniteStateMachine(States states, Engine::Handle<Engine::Component> runner = nullptr)
        : _states(std::move(states))
        , _runner(std::move(runner)) {}

    // Leaves the current state, if any, and enters the next one. A state that the machine does not have is
    // ignored.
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
        // OnEnter or the first step of OnUpdate may have caused another transition.
        if (!_runner || !_runner->IsOnActiveNode() || entry != _entries)
            return;
        const Engine::RoutineHandle update = _runner->StartRoutine(state->OnUpdate());
        if (entry == _entries)
            _update = update;
        else
            update.Stop();
    }

    virtual std::map<StateTransition, TState> Transitions() const = 0;

    // Transitions from any state. They take precedence over the others.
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

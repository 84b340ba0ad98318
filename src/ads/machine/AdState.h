#pragma once

#include "ads/machine/QLAdStateContext.h"
#include "ads/QLAdLogger.h"
#include "foundation/machine/ClassyFiniteStateMachine.h"

namespace QLCore::Ads::AdTypes::Base {

// Base of the states of both ad state machines. It logs when a state is entered or left, and ends the state's
// subscriptions when it is left. Overrides of OnEnter and OnExit must call these versions.
template <class TContext>
class AdState : public Vostra::VXCore::Utils::FiniteStateMachine::ClassyFiniteState {
public:
    void OnEnter() override {
        QLAdLogger::LogAd(QLAdLogType::Info, "State On Enter: " + Engine::ShortTypeName(*this), _tag);
    }

    void OnExit() override {
        QLAdLogger::LogAd(QLAdLogType::Info, "State On Exit: " + Engine::ShortTypeName(*this), _tag);
        for (const std::function<void()>& unsubscribe : std::exchange(_unsubscribers, {}))
            unsubscribe();
    }

protected:
    AdState(Engine::Ref<TContext> context, const char* tag)
        : Context(std::move(context))
        , _tag(tag) {}

    // Subscribes to an event of the context's provider until the state is left, even if the context has
    // another provider by then.
    template <class Provider, class Signature, class State, class Method>
    void SubscribeUntilExit(Engine::EventPort<Signature>& (Provider::*event)(), State* state, Method method) {
        const auto provider = Context->AdProvider;
        (provider.Get()->*event)().Subscribe(state, method);
        _unsubscribers.push_back(
            [provider, event, state, method] { (provider.Get()->*event)().Unsubscribe(state, method); });
    }

    const Engine::Ref<TContext> Context;

private:
    const char* const _tag;
    std::vector<std::function<void()>> _unsubscribers;
};

}

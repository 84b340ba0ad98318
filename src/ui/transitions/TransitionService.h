#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Transitions {

// Requests that the screen be covered for a moment. The first source completes when the screen is covered,
// the second when it is visible again; callers do their work in between. Without an effect that covers the
// screen, neither completes.
class TransitionService final : public Engine::Counted {
public:
    using Request = void(const Engine::TaskSource<>& fadeOutCompletionSource,
        const Engine::TaskSource<>& fadeInCompletionSource);

    void Transit(const Engine::TaskSource<>& fadeOutCompletionSource,
        const Engine::TaskSource<>& fadeInCompletionSource) {
        _onTransitionRequested.Raise(fadeOutCompletionSource, fadeInCompletionSource);
    }

    // Whether there is an effect that covers the screen on request.
    bool HasEffect() const { return !_onTransitionRequested.IsEmpty(); }

    Engine::EventPort<Request>& OnTransitionRequested() { return _onTransitionRequested; }

private:
    Engine::Event<Request> _onTransitionRequested;
};

}

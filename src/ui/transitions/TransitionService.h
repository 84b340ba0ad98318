#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Transitions {

// Asks for the screen to be covered for a moment. The first source ends when it is covered, the second when
// it is clear again; the work goes between the two. Nothing ends where nobody covers the screen.
class TransitionService final : public Engine::Counted {
public:
    using Request = void(const Engine::TaskSource<>& fadeOutCompletionSource,
        const Engine::TaskSource<>& fadeInCompletionSource);

    void Transit(const Engine::TaskSource<>& fadeOutCompletionSource,
        const Engine::TaskSource<>& fadeInCompletionSource) {
        _onTransitionRequested.Raise(fadeOutCompletionSource, fadeInCompletionSource);
    }

    // Whether anybody covers the screen when he is asked.
    bool HasEffect() const { return !_onTransitionRequested.IsEmpty(); }

    Engine::EventPort<Request>& OnTransitionRequested() { return _onTransitionRequested; }

private:
    Engine::Event<Request> _onTransitionRequested;
};

}

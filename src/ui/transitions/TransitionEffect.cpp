/*
 * Plays the screen cover for transition requests. A request queues its two sources and restarts
 * the start animation; when that ends, the fade-out sources complete and the end animation begins.
 * When that ends too, the object is hidden and the fade-in sources complete.
 */
#include "ui/transitions/TransitionEffect.h"

#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Transitions {

using namespace Engine;

void TransitionEffect::OnStarted() {
    _startAnimation->Completed().Subscribe(this, &TransitionEffect::OnCovered);
    _endAnimation->Completed().Subscribe(this, &TransitionEffect::OnUncovered);
    Utils::ServiceLocator::Get<TransitionService>()->OnTransitionRequested().Subscribe(
        this, &TransitionEffect::OnTransitionRequested);
    Node().SetActive(false);
}

void TransitionEffect::OnTransitionRequested(const TaskSource<>& fadeOut, const TaskSource<>& fadeIn) {
    _fadeOuts.push_back(fadeOut);
    _fadeIns.push_back(fadeIn);
    Node().SetActive(true);
    // An uncovering still under way could otherwise finish, hide the object and complete the new
    // fade-in source too early.
    _endAnimation->Pause();
    _startAnimation->Restart();
}

void TransitionEffect::OnCovered() {
    Complete(_fadeOuts);
    // Code that waited for this may have requested the next transition.
    if (_fadeOuts.empty())
        _endAnimation->Restart();
}

void TransitionEffect::OnUncovered() {
    Node().SetActive(false);
    Complete(_fadeIns);
}

// Completes all sources, so that no caller waits for ever.
void TransitionEffect::OnDestroyed() {
    Complete(_fadeOuts);
    Complete(_fadeIns);
}

void TransitionEffect::Complete(Sources& sources) {
    // The member is emptied before the first source completes, so a request made meanwhile joins a
    // new list and doesn't disturb this loop.
    for (const TaskSource<>& source : std::exchange(sources, {}))
        source.TrySetResult();
}

}

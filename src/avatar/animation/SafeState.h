#pragma once

#include "avatar/animation/OverrideParameters.h"
#include "engine/core/Event.h"

namespace Quenlow::AnimatorExtras {

// Sits on an animator state that shows no clip of the category, so that these can be exchanged unseen. The
// state is safe from the moment when it plays alone until the animator begins to leave it.
template <Engine::Enumeration T>
class SafeState : public Engine::StateBehaviour {
public:
    T _category{};

    Engine::EventPort<void(T)>& SignalSafe() { return _signalSafe; }

    Engine::EventPort<void(T)>& SignalUnsafe() { return _signalUnsafe; }

    void OnStateEntered(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) override {
        _signaledSafe = false;
        _signaledUnsafe = false;
        RaiseSafe(animator, info);
    }

    void OnStateFrame(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) override {
        if (!_signaledSafe)
            RaiseSafe(animator, info);
        if (_signaledSafe && !_signaledUnsafe && animator.IsInTransition(info.Layer)) {
            RaiseUnsafe();
            animator.SetBool(OverrideParameters::Of(_category).ChangeState, false);
        }
    }

    void OnStateLeft(Engine::Animator&, const Engine::AnimatorStateInfo&) override {
        if (!_signaledUnsafe)
            RaiseUnsafe();
    }

private:
    void RaiseSafe(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) {
        if (animator.IsInTransition(info.Layer) || _signalSafe.IsEmpty())
            return;
        _signaledSafe = true;
        animator.SetBool(OverrideParameters::Of(_category).ChangeState, false);
        _signalSafe.Raise(_category);
    }

    void RaiseUnsafe() {
        _signaledUnsafe = true;
        _signalUnsafe.Raise(_category);
    }

    bool _signaledSafe = false;
    bool _signaledUnsafe = false;
    Engine::Event<void(T)> _signalSafe;
    Engine::Event<void(T)> _signalUnsafe;
};

}

#pragma once

#include "avatar/animation/OverrideParameters.h"
#include "engine/core/Event.h"

namespace Quenlow::AnimatorExtras {

// Belongs to a state in which no clip of the category is to be seen, so that they can be exchanged: from the
// moment when it plays alone until the animator begins to leave it.
template <Engine::Enumeration T>
class SafeState : public Engine::StateBehaviour {
public:
    T _category{};

    Engine::EventPort<void(T)>& SignalSafe() { return _signalSafe; }

    Engine::EventPort<void(T)>& SignalUnsafe() { return _signalUnsafe; }

    void OnStateEntered(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) override {
        _signaledSafe = false;
        _signaledUnsafe = false;
        TellSafe(animator, info);
    }

    void OnStateFrame(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) override {
        if (!_signaledSafe)
            TellSafe(animator, info);
        if (_signaledSafe && !_signaledUnsafe && animator.IsInTransition(info.Layer)) {
            TellUnsafe();
            animator.SetBool(OverrideParameters::Of(_category).ChangeState, false);
        }
    }

    void OnStateLeft(Engine::Animator&, const Engine::AnimatorStateInfo&) override {
        if (!_signaledUnsafe)
            TellUnsafe();
    }

private:
    void TellSafe(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) {
        if (animator.IsInTransition(info.Layer) || _signalSafe.IsEmpty())
            return;
        _signaledSafe = true;
        animator.SetBool(OverrideParameters::Of(_category).ChangeState, false);
        _signalSafe.Raise(_category);
    }

    void TellUnsafe() {
        _signaledUnsafe = true;
        _signalUnsafe.Raise(_category);
    }

    bool _signaledSafe = false;
    bool _signaledUnsafe = false;
    Engine::Event<void(T)> _signalSafe;
    Engine::Event<void(T)> _signalUnsafe;
};

}

#pragma once

#include "avatar/animation/OverrideParameters.h"
#include "engine/core/Event.h"

namespace Quenlow::AnimatorExtras {

// Sits on an animator state that plays overridden clips, and raises an event when the state is left.
template <Engine::Enumeration T>
class AOverrideExitState : public Engine::StateBehaviour {
public:
    T _category{};
    // Whether leaving the state ends the override. It doesn't when the animator only leaves the state to
    // change to the next override.
    bool _shouldAutoReset = false;

    Engine::EventPort<void(AOverrideExitState&)>& OnExit() { return _onExit; }

    T Category() const { return _category; }

    // Whether the override has ended without another one following it.
    virtual bool ShouldAutoReset() const { return _shouldAutoReset && !_isResetTriggered; }

    void OnStateLeft(Engine::Animator& animator, const Engine::AnimatorStateInfo&) override {
        const OverrideParameters& parameters = OverrideParameters::Of(_category);
        _isResetTriggered = animator.GetBool(parameters.ChangeState);
        if (ShouldAutoReset())
            animator.SetInt(parameters.Variant, OverrideParameters::None);
        _onExit.Raise(*this);
    }

private:
    bool _isResetTriggered = false;
    Engine::Event<void(AOverrideExitState&)> _onExit;
};

}

#pragma once

#include "avatar/animation/OverrideParameters.h"
#include "engine/core/Event.h"

namespace Quenlow::AnimatorExtras {

// Belongs to a state that plays replaced clips, and tells when it has been left.
template <Engine::Enumeration T>
class AOverrideExitState : public Engine::StateBehaviour {
public:
    T _category{};
    // Whether leaving the state ends the override, unless the animator only makes way for the next one.
    bool _shouldAutoReset = false;

    Engine::EventPort<void(AOverrideExitState&)>& OnExit() { return _onExit; }

    T Category() const { return _category; }

    // Whether nothing takes the override's place, so that it has ended by itself.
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

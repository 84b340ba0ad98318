#pragma once

#include "animation/Animator.h"
#include "things/modes/AModeController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Writes the mode of its entity into a parameter of an animator.
class AnimatorModeController final : public AModeController {
public:
    // May be none.
    Engine::Handle<Engine::Animator> _animator;
    // Id of the integer parameter.
    int _animatorStateParameter = 0;

protected:
    Engine::Task<> OnStateChanged(int state) override {
        if (_animator && _animator->GetInt(_animatorStateParameter) != state)
            _animator->SetInt(_animatorStateParameter, state);
        return Engine::CompletedTask();
    }
};

}

#pragma once

#include "animation/Animator.h"
#include "things/modes/AModeController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Hands the mode to an animator.
class AnimatorModeController final : public AModeController {
public:
    // May be none.
    Engine::Handle<Engine::Animator> _animator;
    // The id of a whole number.
    int _animatorStateParameter = 0;

protected:
    Engine::Task<> OnStateChanged(int state) override {
        if (_animator && _animator->GetInt(_animatorStateParameter) != state)
            _animator->SetInt(_animatorStateParameter, state);
        return Engine::CompletedTask();
    }
};

}

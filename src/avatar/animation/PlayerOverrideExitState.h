#pragma once

#include "avatar/animation/AOverrideExitState.h"
#include "world/animation/PlayerAnimationData.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

class PlayerOverrideExitState final : public AnimatorExtras::AOverrideExitState<PlayerOverrideTypes> {
public:
    // Whether the override also ends when the state is left because the avatar moves.
    bool _exitWithMovement = false;

    void OnStateLeft(Engine::Animator& animator, const Engine::AnimatorStateInfo& info) override {
        _isMovementExitTransition = _exitWithMovement && animator.GetFloat(SPEED_PARAMETER) > 0;
        AOverrideExitState::OnStateLeft(animator, info);
    }

    bool ShouldAutoReset() const override {
        return AOverrideExitState::ShouldAutoReset() || _isMovementExitTransition;
    }

private:
    static constexpr int SPEED_PARAMETER = Engine::Animator::Hash("speed");

    bool _isMovementExitTransition = false;
};

}

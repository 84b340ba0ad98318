#pragma once

#include "avatar/animation/AnimatorWrapper.h"
#include "world/animation/PlayerAnimationData.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// Overrides the clips of an avatar.
class PlayerAnimatorWrapper final : public AnimatorExtras::AnimatorWrapper<PlayerOverrideTypes> {
public:
    // Sets the weight of the layer that is named like the category.
    void SetLayerWeight(PlayerOverrideTypes type, float weight) {
        Animator()->SetLayerWeight(Animator()->LayerIndex(Engine::EnumeratorName(type)), weight);
    }

protected:
    // Both ways to hold a thing override the same clips.
    std::optional<PlayerOverrideTypes> ConflictingOverrideType(PlayerOverrideTypes type) const override {
        using enum PlayerOverrideTypes;
        if (type == HoldableHoldArm)
            return HoldableHoldUpperBody;
        if (type == HoldableHoldUpperBody)
            return HoldableHoldArm;
        return std::nullopt;
    }
};

}

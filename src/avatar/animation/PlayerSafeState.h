#pragma once

#include "avatar/animation/SafeState.h"
#include "world/animation/PlayerAnimationData.h"

namespace QLCore::Animator {

class PlayerSafeState final
    : public Quenlow::AnimatorExtras::SafeState<Quenlow::Zimbary::Gameplay::Animation::PlayerOverrideTypes> {
};

}

#include "avatar/animation/PlayerAnimationEventDispatcher.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::AvatarSFX {

void PlayerAnimationEventDispatcher::OnMessage(std::string_view method, const std::string&) {
    if (method == "TriggerStep" || method == "OnLeftStep" || method == "OnRightStep")
        _onStep.Raise();
    else if (method == "TriggerJump")
        _onJump.Raise();
    else if (method == "TriggerFallImpact")
        _onFallingImpact.Raise();
}

}

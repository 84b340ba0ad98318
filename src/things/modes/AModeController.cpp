#include "things/modes/AModeController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

void AModeController::Initialize(EntityActor& actor) {
    constexpr int Priority = 10;
    const auto mode = actor.GetComponent<Components::ModeComponent>();
    if (!mode)
        return;
    mode->ModeChanged().Add(Priority, {this, &AModeController::OnStateChanged});
    OnStateChanged(mode->Mode()).Forget();
}

}

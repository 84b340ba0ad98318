#pragma once

#include "activities/shooter/ShooterGameService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// The zone of the hunt in the current room, or none.
inline Engine::Handle<ShooterGameController> CurrentZone() {
    const auto service = Utils::ServiceLocator::TryGet<ShooterGameService>();
    return service ? service->ShooterGameController() : nullptr;
}

}

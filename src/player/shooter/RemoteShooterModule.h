#pragma once

#include "engine/tasks/Task.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Shows the shots of another player.
class RemoteShooterModule final : public Engine::Counted {
public:
    // Shows a shot as soon as the weapon is visible.
    Engine::Task<> FireWeapon(Engine::Vector3 destination, Entities::EntityId weaponId);
};

}

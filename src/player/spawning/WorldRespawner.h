#pragma once

#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Moves the local player to his spawn point when he enters this trigger, which is below the world.
class WorldRespawner final : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& other) override {
        if (other.Node().Tag() == "Player")
            Utils::ServiceLocator::Get<PlayerService>()->RespawnPlayer();
    }
};

}

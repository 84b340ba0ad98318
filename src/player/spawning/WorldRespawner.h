#pragma once

#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Sends the local player back to his spawn point when he gets into its trigger, below the world.
class WorldRespawner final : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& other) override {
        if (other.Node().Tag() == "Player")
            Utils::ServiceLocator::Get<PlayerService>()->RespawnPlayer();
    }
};

}

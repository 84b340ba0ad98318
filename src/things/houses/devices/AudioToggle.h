#pragma once

#include "session/connection/ServerConnection.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

class HouseService;

// Turns the music in the player's own house on or off, wherever the switch is.
class AudioToggle final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    int _musicId = 0;

    void OnStarted() override;

private:
    void OnPerformed() override;

    Engine::Ref<Server::ServerConnection> _serverConnection;
    Engine::Ref<HouseService> _houseService;
};

}

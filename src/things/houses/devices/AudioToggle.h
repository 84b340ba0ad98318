#pragma once

#include "engine/scene/Component.h"
#include "session/connection/ServerConnection.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

class HouseService;

// Turns the music in the player's own house on or off, wherever the switch is.
class AudioToggle final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _toggleMusic;
    int _musicId = 0;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void Toggle();

    Engine::Ref<Server::ServerConnection> _serverConnection;
    Engine::Ref<HouseService> _houseService;
};

}

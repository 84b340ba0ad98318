#pragma once

#include "session/connection/ConnectionController.h"
#include "things/property/AOwnedPart.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A bell or a horn whose sound all players hear: it asks the server to play it on the buzzer's own entity.
class Buzzer final : public Entities::AOwnedPart, public Entities::Clickable::AClickableEntity {
public:
    // None for one that is not to be tapped.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _buzz;
    int _audioId = 0;

    void PlaySound();

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    Engine::Ref<Connection::ConnectionController> _connectionController;
};

}

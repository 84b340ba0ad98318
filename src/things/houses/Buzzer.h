#pragma once

#include "session/connection/ConnectionController.h"
#include "things/property/AOwnedPart.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A bell or a horn whose sound all players hear: it asks the server to play it on the buzzer's own entity.
class Buzzer final : public Entities::Clickable::ASingleCommandEntity<Entities::AOwnedPart> {
public:
    int _audioId = 0;

    void PlaySound();

    void OnStarted() override;

private:
    void OnPerformed() override { PlaySound(); }

    Engine::Ref<Connection::ConnectionController> _connectionController;
};

}

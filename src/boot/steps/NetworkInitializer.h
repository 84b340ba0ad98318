#pragma once

#include "boot/steps/Initializer.h"
#include "services/links/DeepLink.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

// Finds out who the player is, however long the accounts service cannot be reached, and lets him go on to a
// game server by the lobby. A link may sign him out.
class NetworkInitializer final : public Initializer<Connection::ConnectionController, DeepLinks::DeepLink> {
public:
    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;

private:
    static void RegisterLobby();
    static Engine::Task<Engine::Ref<Connection::ConnectionController>> CreateController(
        Engine::Ref<Connection::Hurlon> hurlon, Engine::CancellationToken cancellation);
};

}

#pragma once

#include "boot/steps/Initializer.h"
#include "services/links/DeepLink.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

// Creates the lobby and the ConnectionController. Retries until the accounts service can be reached. Also
// lets a deep link sign the player out.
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

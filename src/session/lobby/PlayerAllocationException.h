#pragma once

#include "session/lobby/LobbyRecords.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// The lobby has no server for the player. The message begins with the lobby's error code.
class PlayerAllocationException final : public Engine::Error {
public:
    explicit PlayerAllocationException(GravelwingLobby::LobbyResponse response)
        : Error(response.failureReason + ": " + response.failureDescription)
        , _response(std::move(response)) {}

    const GravelwingLobby::LobbyResponse& Response() const { return _response; }

private:
    GravelwingLobby::LobbyResponse _response;
};

}

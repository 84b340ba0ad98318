#pragma once

#include "engine/values/Uri.h"
#include "session/lobby/ILobby.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// For developers: connects to a server whose address they have typed, without asking for one. Without an
// address it asks another lobby, perhaps for the servers of a test build.
class DirectConnectUriLobby final : public Engine::Counted, public ILobby {
public:
    DirectConnectUriLobby(std::optional<Engine::Uri> uri, Engine::Ref<ILobby> fallback)
        : _uri(std::move(uri))
        , _fallback(std::move(fallback)) {}

    const std::optional<Engine::Uri>& Uri() const { return _uri; }

    const std::optional<std::string>& ProtocolSuffix() const { return _protocolSuffix; }

    // What was typed: the name of a test build, which begins with "PR"; "host:port", perhaps with "?udp=port"
    // after it; or nothing, for the usual servers. Throws FormatError if it is none of these.
    void SetTarget(const std::string& text);

    // Fails with ArgumentOutOfRangeError if the address is not one of a game server.
    Engine::Task<Engine::Ref<Server::IServer>> Allocate(Engine::Ref<UserSession> session,
        std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) override;

private:
    static Engine::Ref<Server::IServer> AllocateGravelwing(const Engine::Uri& uri);

    std::optional<Engine::Uri> _uri;
    std::optional<std::string> _protocolSuffix;
    const Engine::Ref<ILobby> _fallback;
};

}

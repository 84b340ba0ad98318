#pragma once

#include "engine/values/Uri.h"
#include "session/lobby/ILobby.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// A lobby for developers. If they have typed the address of a server, the game connects to that one.
// Otherwise another lobby is asked, if wanted for the servers of a test build.
class DirectConnectUriLobby final : public Engine::Counted, public ILobby {
public:
    DirectConnectUriLobby(std::optional<Engine::Uri> uri, Engine::Ref<ILobby> fallback)
        : _uri(std::move(uri))
        , _fallback(std::move(fallback)) {}

    const std::optional<Engine::Uri>& Uri() const { return _uri; }

    const std::optional<std::string>& ProtocolSuffix() const { return _protocolSuffix; }

    // Sets the target from the text that was typed: the name of a test build, which begins with "PR"; an
    // address as "host:port" or "host:port?udp=port"; or an empty text for the usual servers. Throws
    // FormatError for other texts.
    void SetTarget(const std::string& text);

    // Fails with ArgumentOutOfRangeError if the scheme of the address is not that of game servers.
    Engine::Task<Engine::Ref<Server::IServer>> Allocate(Engine::Ref<UserSession> session,
        std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) override;

private:
    static Engine::Ref<Server::IServer> AllocateGravelwing(const Engine::Uri& uri);

    std::optional<Engine::Uri> _uri;
    std::optional<std::string> _protocolSuffix;
    const Engine::Ref<ILobby> _fallback;
};

}

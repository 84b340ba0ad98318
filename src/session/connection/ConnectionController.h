#pragma once

#include "foundation/values/ObservableValue.h"
#include "session/connection/ServerConnection.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Owns what the whole game depends on: who the player is, and the connection to the game server. A service.
class ConnectionController final : public Engine::Counted {
public:
    // A connection that knows its server.
    class AnnotatedServerConnection final : public Server::ServerConnection {
    public:
        using ServerConnection::ServerConnection;

        const Engine::Ref<Server::IServer>& Server() const { return _server; }

    private:
        friend class ConnectionController;

        // From then on, the end of the connection is told.
        bool _hasBegun = false;
    };

    using ConnectionRef = Engine::Ref<AnnotatedServerConnection>;

    ConnectionController();

    // --- The player ---

    // None until the player has signed in.
    const Engine::Ref<UserSession>& Session() const { return _session.Value(); }

    Engine::EventPort<void(const Engine::Ref<UserSession>&)>& SessionChanged() { return _session.Changed(); }

    void SetSession(Engine::Ref<UserSession> session) { _session.SetValue(std::move(session)); }

    // --- The game server ---

    // None while there is none.
    const ConnectionRef& Connection() const { return _connection.Value(); }

    // Raised with a new connection before it connects, and with none when it has gone.
    Engine::EventPort<void(const ConnectionRef&)>& ServerChanged() { return _connection.Changed(); }

    Server::IServer::ServerType CurrentServerType() const;

    // Makes the server the current one: ends the former connection, then connects and logs in. Is cancelled
    // if another server takes its place meanwhile.
    Engine::Task<> Connect(Engine::Ref<Server::IServer> server);

    // Ends when the server has let go.
    Engine::Task<> Disconnect();

private:
    void SetConnection(ConnectionRef connection);
    Engine::Task<> ConnectAndLogin(ConnectionRef connection);
    void ThrowIfReplaced(const ConnectionRef& connection) const;
    // Ends when the connection has ended, if it ever began.
    static Engine::Task<> End(ConnectionRef connection);

    int _connectionsSoFar = 0;
    Utils::ObservableValue<ConnectionRef> _connection;
    Utils::ObservableValue<Engine::Ref<UserSession>> _session;
};

}

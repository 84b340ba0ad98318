#pragma once

#include "foundation/values/ObservableValue.h"
#include "session/accounts/SignInIntent.h"
#include "session/connection/ServerConnection.h"

namespace Quenlow::HurlonAuthentication::Scripts {

class Hurlon;

namespace Networking {
struct HurlonGetIdentitiesResponse;
}

}

namespace Quenlow::Zimbary::Gameplay::Connection {

using HurlonAuthentication::Scripts::Hurlon;

class IAccountStrategy;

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

    using LoginType = HurlonAuthentication::Scripts::LoginType;
    using ConnectionRef = Engine::Ref<AnnotatedServerConnection>;

    explicit ConnectionController(Engine::Ref<Connection::Hurlon> hurlon);

    // Signs the player in by what the device remembers of him, or by his games account. Nobody is signed in
    // if neither knows him.
    static Engine::Task<Engine::Ref<ConnectionController>> Create(Engine::Ref<Connection::Hurlon> hurlon);

    // --- The player ---

    // None until the player has signed in.
    const Engine::Ref<UserSession>& Session() const { return _session.Value(); }

    Engine::EventPort<void(const Engine::Ref<UserSession>&)>& SessionChanged() { return _session.Changed(); }

    // How the player has signed in last, on this device.
    LoginType UserLoginType() const { return _loginType; }

    const Engine::Ref<Connection::Hurlon>& Hurlon() const { return _hurlon; }

    // Both fail with InvalidOperationError if somebody is signed in, and are cancelled if the player signs
    // out meanwhile. While one account is being made there is no second one: whoever asks for it gets the
    // first.
    Engine::Task<> SignIn(Engine::Ref<IAccountStrategy> strategy);
    Engine::Task<> CreateAccount(Engine::Ref<IAccountStrategy> strategy);

    // Signs in to another account. If that fails, the player stays in his own.
    Engine::Task<> SwitchAccount(Engine::Ref<IAccountStrategy> strategy);

    // Lets the player sign in to his account by an address that nobody has, or that is signed up already.
    Engine::Task<> RegisterAnonymousAccount(std::string email, std::string password);
    Engine::Task<> AddCredential(std::string email, std::string password);

    // None if nobody is signed in, and empty if the account has no address.
    Engine::Task<std::optional<std::string>> GetEmail();

    Engine::Task<HurlonAuthentication::Scripts::Networking::HurlonGetIdentitiesResponse>
    GetUserIdentitiesAsync();

    Engine::Task<> ResetPassword(std::string email);

    // Leaves the game server first.
    Engine::Task<> SignOut();

    // Renews the session from time to time, until it is stopped.
    Engine::Task<> StartRefreshTask();

    void StopRefreshTask() { _refreshOperationCancellationTokenSource.Cancel(); }

    // --- The game server ---

    // None while there is none.
    const ConnectionRef& Connection() const { return _connection.Value(); }

    // Raised with a new connection before it connects, and with none when it has gone.
    Engine::EventPort<void(const ConnectionRef&)>& ServerChanged() { return _connection.Changed(); }

    Server::IServer::ServerType CurrentServerType() const;

    // Asks the lobby for a server, more than once if need be, and connects to it. Without an id it is a
    // public one; who is on one of these gets no other. Tells the player if there is none.
    Engine::Task<> AllocateAndConnectPlayer(std::optional<std::string> privateServerId);

    // Makes the server the current one: ends the former connection, then connects and logs in. Is cancelled
    // if another server takes its place meanwhile.
    Engine::Task<> Connect(Engine::Ref<Server::IServer> server);

    // Ends when the server has let go.
    Engine::Task<> Disconnect();

private:
    static constexpr const char* LOGIN_TYPE_KEY = "LoginTypeKey";
    static constexpr double HURLON_UPDATE_TOKEN_TIMEOUT_IN_SECONDS = 2700;
    static constexpr std::array RETRY_ALLOCATION_DELAY_MS = {2000, 3000, 4000, 5000, 9000};

    // --- The player ---

    // For the stored token; none if there is none.
    Engine::Task<Engine::Ref<UserSession>> RetrieveExistingSession();
    Engine::Task<Engine::Ref<UserSession>> SignInWithGames();
    // Links the games account to the player's, if that has none.
    Engine::Task<> LinkGamesAccount();
    Engine::Task<> FetchSession();
    Engine::Task<> RefreshSessionToken();
    // Waits for the strategy's account, which then becomes the player's.
    Engine::Task<> Take(
        Engine::Task<Engine::Ref<UserSession>> signingIn, Engine::Ref<IAccountStrategy> strategy);
    // Ends when no account is being waited for.
    Engine::Task<> SigningInEnded();
    void SaveLastLoginType(const IAccountStrategy& strategy);
    void SetLoginType(LoginType type);
    void OnSessionUpdated(const Engine::Ref<UserSession>& session);

    // --- The game server ---

    Engine::Task<Engine::Ref<Server::IServer>> Allocate(std::optional<std::string> privateServerId);
    void SetConnection(ConnectionRef connection);
    Engine::Task<> ConnectAndLogin(ConnectionRef connection);
    void ThrowIfReplaced(const ConnectionRef& connection) const;
    // Ends when the connection has ended, if it ever began.
    static Engine::Task<> End(ConnectionRef connection);

    LoginType _loginType;
    const Engine::Ref<Connection::Hurlon> _hurlon;
    bool _isSigningIn = false;
    int _signOutsSoFar = 0;
    int _connectionsSoFar = 0;
    Utils::ObservableValue<ConnectionRef> _connection;
    Utils::ObservableValue<Engine::Ref<UserSession>> _session;
    Engine::CancellationSource _refreshOperationCancellationTokenSource;
};

}

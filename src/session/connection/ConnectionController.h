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

// Owns the player's session and the connection to the game server. A service.
class ConnectionController final : public Engine::Counted {
public:
    // A connection that gives access to its server.
    class AnnotatedServerConnection final : public Server::ServerConnection {
    public:
        using ServerConnection::ServerConnection;

        const Engine::Ref<Server::IServer>& Server() const { return _server; }

    private:
        friend class ConnectionController;

        // Whether Connect has been called on the server. Only then does the server report the end of the
        // connection.
        bool _isConnectCalled = false;
    };

    using LoginType = HurlonAuthentication::Scripts::LoginType;
    using ConnectionRef = Engine::Ref<AnnotatedServerConnection>;

    explicit ConnectionController(Engine::Ref<Connection::Hurlon> hurlon);

    // Makes a controller and signs the player in, by the stored auth token or else by the games account. If
    // there is neither, nobody is signed in.
    static Engine::Task<Engine::Ref<ConnectionController>> Create(Engine::Ref<Connection::Hurlon> hurlon);

    // --- The player ---

    // The player's session; none until the player has signed in.
    const Engine::Ref<UserSession>& Session() const { return _session.Value(); }

    Engine::EventPort<void(const Engine::Ref<UserSession>&)>& SessionChanged() { return _session.Changed(); }

    // The way in which a player last signed in on this device.
    LoginType UserLoginType() const { return _loginType; }

    const Engine::Ref<Connection::Hurlon>& Hurlon() const { return _hurlon; }

    // Fails with InvalidOperationError if a player is already signed in. Signing out cancels it.
    Engine::Task<> SignIn(Engine::Ref<IAccountStrategy> strategy);
    // Fails and is cancelled like SignIn. If an account is already being created, this waits for that one and
    // does not create another.
    Engine::Task<> CreateAccount(Engine::Ref<IAccountStrategy> strategy);

    // Signs in to another account. If that fails, the player stays signed in to the present one.
    Engine::Task<> SwitchAccount(Engine::Ref<IAccountStrategy> strategy);

    // Registers an e-mail address with its password, and adds it to the present account. Signing out cancels
    // it.
    Engine::Task<> RegisterAnonymousAccount(std::string email, std::string password);
    // Adds an e-mail address that is already registered to the present account.
    Engine::Task<> AddCredential(std::string email, std::string password);

    // The e-mail address of the account. None if nobody is signed in, and empty if the account has no
    // address.
    Engine::Task<std::optional<std::string>> GetEmail();

    Engine::Task<HurlonAuthentication::Scripts::Networking::HurlonGetIdentitiesResponse>
    GetUserIdentitiesAsync();

    Engine::Task<> ResetPassword(std::string email);

    // Disconnects from the game server and then signs out.
    Engine::Task<> SignOut();

    // Renews the session at regular intervals, until StopRefreshTask is called.
    Engine::Task<> StartRefreshTask();

    void StopRefreshTask() { _refreshOperationCancellationTokenSource.Cancel(); }

    // --- The game server ---

    // The current connection, or none.
    const ConnectionRef& Connection() const { return _connection.Value(); }

    // Raised with a new connection before it connects, and with none when the connection has ended.
    Engine::EventPort<void(const ConnectionRef&)>& ServerChanged() { return _connection.Changed(); }

    Server::IServer::ServerType CurrentServerType() const;

    // Asks the lobby for a server, with several attempts, and connects to it. Without an id it is a public
    // server; this fails if the player is already on a public server. If the lobby has no server, the player
    // is told why.
    Engine::Task<> AllocateAndConnectPlayer(std::optional<std::string> privateServerId);

    // Ends the present connection, then connects to this server and logs in. The task is cancelled if another
    // connection replaces this one meanwhile.
    Engine::Task<> Connect(Engine::Ref<Server::IServer> server);

    // Ends the connection. The task ends when the server has disconnected.
    Engine::Task<> Disconnect();

private:
    static constexpr const char* LOGIN_TYPE_KEY = "LoginTypeKey";
    static constexpr double HURLON_UPDATE_TOKEN_TIMEOUT_IN_SECONDS = 2700;
    static constexpr std::array RETRY_ALLOCATION_DELAY_MS = {2000, 3000, 4000, 5000, 9000};

    // --- The player ---

    // Begins a session with the stored token. None if no token is stored.
    Engine::Task<Engine::Ref<UserSession>> RetrieveExistingSession();
    Engine::Task<Engine::Ref<UserSession>> SignInWithGames();
    // Links the games account to the player's account, if none is linked yet.
    Engine::Task<> LinkGamesAccount();
    Engine::Task<> FetchSession();
    Engine::Task<> RefreshSessionToken();
    // Waits for the new session and makes it the current one.
    Engine::Task<> CompleteSignIn(
        Engine::Task<Engine::Ref<UserSession>> signingIn, Engine::Ref<IAccountStrategy> strategy);
    // Ends when no sign-in is under way.
    Engine::Task<> WaitForSignIn();
    void SaveLastLoginType(const IAccountStrategy& strategy);
    void SetLoginType(LoginType type);
    void OnSessionUpdated(const Engine::Ref<UserSession>& session);

    // --- The game server ---

    Engine::Task<Engine::Ref<Server::IServer>> Allocate(std::optional<std::string> privateServerId);
    void SetConnection(ConnectionRef connection);
    Engine::Task<> ConnectAndLogin(ConnectionRef connection);
    void ThrowIfReplaced(const ConnectionRef& connection) const;
    // Disconnects from the server, and ends when that is done. Ends at once if Connect was never called on
    // the server.
    static Engine::Task<> End(ConnectionRef connection);

    LoginType _loginType;
    const Engine::Ref<Connection::Hurlon> _hurlon;
    bool _isSigningIn = false;
    // Cancelled and replaced when the player signs out.
    Engine::CancellationSource _signedOut;
    int _connectionsSoFar = 0;
    Utils::ObservableValue<ConnectionRef> _connection;
    Utils::ObservableValue<Engine::Ref<UserSession>> _session;
    Engine::CancellationSource _refreshOperationCancellationTokenSource;
};

}

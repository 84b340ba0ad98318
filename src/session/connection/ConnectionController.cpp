#include "session/connection/ConnectionController.h"

#include "engine/device/KeyValueStore.h"
#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"
#include "engine/values/Text.h"
#include "foundation/analytics/CrashReportManager.h"
#include "session/analytics/AnalyticsLoggerProvider.h"
#include "session/analytics/AnalyticsSdkManager.h"
#include "session/connection/AccountAuthenticationException.h"
#include "session/connection/AccountStrategies.h"
#include "session/connection/ConnectionErrorHelper.h"
#include "session/lobby/ILobby.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using Server::IServer;
using Utils::ServiceLocator;

ConnectionController::ConnectionController(Ref<Connection::Hurlon> hurlon)
    : _loginType(static_cast<LoginType>(Part<KeyValueStore>().GetInt(LOGIN_TYPE_KEY)))
    , _hurlon(std::move(hurlon)) {
    _connection.ChangedWithPrevious().Subscribe([](const ConnectionRef& previous, const ConnectionRef&) {
        if (previous)
            previous->Dispose();
    });
    SessionChanged().Subscribe(this, &ConnectionController::OnSessionUpdated);
}

Task<Ref<ConnectionController>> ConnectionController::Create(Ref<Connection::Hurlon> hurlon) {
    const auto controller = Make<ConnectionController>(hurlon);
    Ref<UserSession> session = co_await controller->RetrieveExistingSession();
    if (session)
        co_await controller->LinkGamesAccount();
    else
        session = co_await controller->SignInWithGames();
    controller->_session.SetValue(session);
    co_return controller;
}

// --- The player ---

Task<Ref<UserSession>> ConnectionController::RetrieveExistingSession() {
    const std::string token = co_await _hurlon->GetAuthToken(false);
    if (token.empty())
        co_return nullptr;
    co_return UserSession::FromResponse(co_await _hurlon->CreateUserSessionAsync(token));
}

Task<> ConnectionController::LinkGamesAccount() {
    const auto identities = co_await GetUserIdentitiesAsync();
    const bool isLinked = std::ranges::any_of(
        identities.response, [](const auto& identity) { return identity.type == "GOOGLE_GAMES_PLAYER_ID"; });
    if (!isLinked)
        co_await _hurlon->HurlonGamesLinkCredentials();
}

Task<Ref<UserSession>> ConnectionController::SignInWithGames() {
    const auto isSignedIn = std::make_shared<bool>(false);
    co_await _hurlon->SignIn(
        {[isSignedIn](bool result) { *isSignedIn = result; }, LoginType::Games, "ConnectionController"});
    if (!*isSignedIn)
        co_return nullptr;
    const std::string token = co_await _hurlon->GetAuthToken(false);
    const auto response = co_await _hurlon->CreateUserSessionAsync(token);
    SetLoginType(LoginType::Games);
    co_return UserSession::FromResponse(response);
}

Task<> ConnectionController::SignIn(Ref<IAccountStrategy> strategy) {
    if (!strategy)
        throw ArgumentNullError("strategy");
    if (Session())
        throw InvalidOperationError("Already signed in");
    co_await WaitForSignIn();
    co_await (Session() ? SwitchAccount(strategy) : CompleteSignIn(strategy->SignIn(_hurlon), strategy));
}

Task<> ConnectionController::CreateAccount(Ref<IAccountStrategy> strategy) {
    if (!strategy)
        throw ArgumentNullError("strategy");
    if (Session())
        throw InvalidOperationError("Cannot create account while signed in");
    co_await WaitForSignIn();
    if (!Session())
        co_await CompleteSignIn(strategy->Create(_hurlon), strategy);
}

Task<> ConnectionController::WaitForSignIn() {
    while (_isSigningIn)
        co_await NextFrame();
}

Task<> ConnectionController::CompleteSignIn(
    Task<Ref<UserSession>> signingIn, Ref<IAccountStrategy> strategy) {
    const CancellationToken signedOut = _signedOut.Token();
    _isSigningIn = true;
    const std::exception_ptr failure = co_await FailureOf(signingIn);
    _isSigningIn = false;
    if (signedOut.IsCancelled()) {
        // The sign-in has stored a token after the player signed out.
        _hurlon->SignOut();
        throw CancelledError();
    }
    if (failure)
        std::rethrow_exception(failure);
    _session.SetValue(signingIn.Get());
    SaveLastLoginType(*strategy);
}

Task<> ConnectionController::SwitchAccount(Ref<IAccountStrategy> strategy) {
    const std::string token = co_await _hurlon->GetAuthToken(false);
    const Task<> switching = CompleteSignIn(strategy->SignIn(_hurlon), strategy);
    // The sign-in may have stored the new account's token before it failed.
    if (co_await FailureOf(switching) && Session())
        _hurlon->StoreAuthToken(token);
    switching.Get();
}

Task<> ConnectionController::RegisterAnonymousAccount(std::string email, std::string password) {
    try {
        co_await AttachToken(Authenticating(_hurlon->EmailSignUp(email, password)), _signedOut.Token());
    } catch (const AccountAuthenticationException& refusal) {
        // The player may have registered the address himself, in an attempt that failed afterwards. Only
        // somebody who knows its password can add it.
        if (!Contains(ToLower(refusal.what()), "registered"))
            throw;
    }
    co_await AddCredential(email, password);
}

Task<> ConnectionController::AddCredential(std::string email, std::string password) {
    co_await AttachToken(
        Authenticating(_hurlon->AddNewEmailCredential(email, password, Session()->UserToken)),
        _signedOut.Token());
    SetLoginType(LoginType::Email);
}

Task<std::optional<std::string>> ConnectionController::GetEmail() {
    if (!Session())
        co_return std::nullopt;
    co_return co_await _hurlon->GetEmailAsync();
}

Task<HurlonAuthentication::Scripts::Networking::HurlonGetIdentitiesResponse>
ConnectionController::GetUserIdentitiesAsync() {
    return _hurlon->GetUserIdentitiesAsync();
}

Task<> ConnectionController::ResetPassword(std::string email) {
    co_await _hurlon->ResetPassword(std::move(email));
}

Task<> ConnectionController::SignOut() {
    const Ref<UserSession> leaving = Session();
    // What is under way for him ends now, not only after his connection.
    std::exchange(_signedOut, {}).Cancel();
    co_await Disconnect();
    // If another player has signed in meanwhile, he stays signed in. If somebody has signed out already,
    // nothing is left to do.
    if (Session() ? !leaving || leaving->UserId != Session()->UserId : static_cast<bool>(leaving))
        co_return;
    _hurlon->SignOut();
    _session.SetValue(nullptr);
}

Task<> ConnectionController::FetchSession() {
    const Ref<UserSession> previous = Session();
    const CancellationToken signedOut = _signedOut.Token();
    const Ref<UserSession> session = co_await RetrieveExistingSession();
    if (Session() == previous && !signedOut.IsCancelled())
        _session.SetValue(session);
}

Task<> ConnectionController::StartRefreshTask() {
    const CancellationSource ending;
    _refreshOperationCancellationTokenSource = ending;
    while (true) {
        co_await Delay(HURLON_UPDATE_TOKEN_TIMEOUT_IN_SECONDS, ending.Token());
        RefreshSessionToken().Forget();
    }
}

Task<> ConnectionController::RefreshSessionToken() {
    const Ref<UserSession> previous = Session();
    if (!previous)
        co_return;
    const auto response = co_await _hurlon->CreateUserSessionAsync("");
    // The player may have signed out, or in to another account.
    if (Session() == previous)
        _session.SetValue(UserSession::FromResponse(response));
}

void ConnectionController::SaveLastLoginType(const IAccountStrategy& strategy) {
    if (dynamic_cast<const AnonymousStrategy*>(&strategy))
        SetLoginType(LoginType::Anonymous);
    else if (dynamic_cast<const EmailPasswordStrategy*>(&strategy))
        SetLoginType(LoginType::Email);
}

void ConnectionController::SetLoginType(LoginType type) {
    _loginType = type;
    Part<KeyValueStore>().SetInt(LOGIN_TYPE_KEY, static_cast<int>(type));
    Part<KeyValueStore>().Save();
}

void ConnectionController::OnSessionUpdated(const Ref<UserSession>& session) {
    if (!session || !Analytics::AnalyticsSdkManager::Instance()->IsInitialized())
        return;
    try {
        const std::string& userId = session->UserId.ToString();
        Analytics::AnalyticsLoggerProvider::SetUserId(userId);
        Vostra::VXCore::Analytics::CrashReportManager::Instance()->CrashReportingSetUserId(userId);
    } catch (...) {
        Log::Error("Could not update userId for analytics");
    }
}

// --- The game server ---

Task<> ConnectionController::AllocateAndConnectPlayer(std::optional<std::string> privateServerId) {
    if (Connection() && !privateServerId && CurrentServerType() == IServer::ServerType::Default)
        throw InvalidOperationError("Already connected to a server");
    if (!Session())
        co_await FetchSession();
    if (!Session())
        throw InvalidOperationError("No Hurlon session found");
    co_await Connect(co_await Allocate(privateServerId));
}

Task<Ref<IServer>> ConnectionController::Allocate(std::optional<std::string> privateServerId) {
    const CancellationToken signedOut = _signedOut.Token();
    for (std::size_t attempt = 0;; ++attempt) {
        const Task<Ref<IServer>> allocation =
            AttachToken(ServiceLocator::Get<ILobby>()->Allocate(Session(), {}, privateServerId), signedOut);
        const std::exception_ptr failure = co_await FailureOf(allocation);
        signedOut.ThrowIfCancelled();
        if (!failure)
            co_return allocation.Get();
        const std::string message = MessageOf(failure);
        if (attempt == RETRY_ALLOCATION_DELAY_MS.size()) {
            Log::Guard([&] { ConnectionErrorHelper::HandleConnectionError(message); });
            Log::Exception(failure);
            std::rethrow_exception(failure);
        }
        Log::Info(
            "[ConnectionController] Error authenticating hurlon User Session " + message + ", retrying");
        if (Contains(message, "AUTHENTICATION_FAILURE")) {
            // The accounts server may refuse the player, too. He is told when the last attempt has failed.
            const std::exception_ptr refusal = co_await FailureOf(AttachToken(FetchSession(), signedOut));
            signedOut.ThrowIfCancelled();
            if (refusal)
                Log::Exception(refusal);
        }
        co_await Delay(RETRY_ALLOCATION_DELAY_MS[attempt] / 1000.0, signedOut);
    }
}

IServer::ServerType ConnectionController::CurrentServerType() const {
    return Connection() ? Connection()->Server()->GameServerType() : IServer::ServerType::Default;
}

void ConnectionController::SetConnection(ConnectionRef connection) {
    // Each connection has its own entities.
    if (const auto entities = Utils::ServiceLocator::TryGet<Entities::EntitySystem>())
        entities->SetConnection(connection ? std::optional(++_connectionsSoFar) : std::nullopt);
    _connection.SetValue(std::move(connection));
}

Task<> ConnectionController::Connect(Ref<IServer> server) {
    const ConnectionRef previous = Connection();
    const ConnectionRef connection = Make<AnnotatedServerConnection>(server);
    SetConnection(connection);
    if (previous)
        co_await End(previous);
    const std::exception_ptr failure = co_await FailureOf(ConnectAndLogin(connection));
    if (!failure)
        co_return;
    const bool isReplaced = Connection() != connection;
    if (!isReplaced)
        SetConnection(nullptr);
    if (connection->_isConnectCalled)
        server->Disconnect();
    // If the connection was replaced or ended on purpose meanwhile, the task is cancelled and does not fail.
    if (isReplaced)
        throw CancelledError();
    std::rethrow_exception(failure);
}

Task<> ConnectionController::ConnectAndLogin(ConnectionRef connection) {
    ThrowIfReplaced(connection);
    connection->_isConnectCalled = true;
    co_await connection->Server()->Connect([] {}, [] {});
    ThrowIfReplaced(connection);
    connection->Server()->RegisterForDisconnection(
        {this, [this, server = connection->Server().Get()] {
             if (Connection() && Connection()->Server().Get() == server)
                 SetConnection(nullptr);
         }});
    co_await connection->Login(Session());
    ThrowIfReplaced(connection);
}

void ConnectionController::ThrowIfReplaced(const ConnectionRef& connection) const {
    if (Connection() != connection)
        throw CancelledError();
}

Task<> ConnectionController::Disconnect() {
    const ConnectionRef connection = Connection();
    if (!connection)
        co_return;
    const Task<> ending = End(connection);
    if (Connection() == connection)
        SetConnection(nullptr);
    co_await ending;
}

Task<> ConnectionController::End(ConnectionRef connection) {
    if (!connection->_isConnectCalled)
        return CompletedTask();
    const TaskSource<> ended;
    connection->Server()->RegisterForDisconnection([ended] { ended.TrySetResult(); });
    connection->Server()->Disconnect();
    return ended.Task();
}

}

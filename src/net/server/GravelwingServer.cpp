/*
 * Adapts GravelwingClient to the IServer interface. Outgoing messages go straight to the client,
 * while its events mostly reach the game as calls posted to the main thread, through wrappers that
 * hold the receiving object weakly. Connect registers its handlers, starts the client and returns
 * a task that those handlers or Disconnect settle. When the connection ends, the disconnection
 * callbacks are posted first and the cancellation of pending requests after them.
 */
#include "net/server/GravelwingServer.h"

namespace Quenlow::Zimbary::Gameplay::Server::Gravelwing {

using namespace std::chrono_literals;
using namespace Multiplayer::Scripts::Server;
using ::Gravelwing::GravelwingClient;
using ::Gravelwing::RoomJoinedResponse;

namespace {

// At this interval, LongestSilence spans about 120 pings.
constexpr auto PingInterval = 1000ms;
// The connection counts as lost when the server hasn't answered a ping for this time.
constexpr auto LongestSilence = 120s;

// Calls the callback on the main thread with a copy of the event's content, because the content is valid only
// while the handler runs.
auto WithCopyOnMainThread(const IServer::MessageCallback& callback) {
    // Whether the callback's object still exists is decided when the posted call runs, so an
    // object destroyed after the event arrived is skipped.
    return [call = MakeWeakCallback(callback)](const auto& event) {
        MainThreadRunner::Run(
            [call, content = Engine::Bytes(event.Data.begin(), event.Data.end())] { call(content); });
    };
}

}

// Members are initialized in the order of their declaration, so _client must stay declared before
// the two variable features installed on it.
GravelwingServer::GravelwingServer(const std::string& host, int port, int udpPort,
    std::optional<std::string_view> gameServerType, std::optional<std::string_view> owner)
    : _client(Engine::Make<GravelwingClient>(host, port, udpPort > 0 ? std::optional(udpPort) : std::nullopt))
    , _localVariables(GravelwingVariableFeatures::LocalUserVariablesFeature::Install(_client))
    , _globalVariables(GravelwingVariableFeatures::GlobalUserVariablesFeature::Install(_client))
    , _gameServerType(ParseServerType(gameServerType, owner)) {
    // A single handler posts both, so that requests are cancelled after the disconnection callbacks have been
    // called.
    _client->OnDisconnected([disconnected = _disconnected, ended = _ended](GravelwingClient&) {
        // Raise only posts, because RegisterForDisconnection wrapped each callback with
        // OnMainThread; the cancellation must be posted too to stay behind them.
        disconnected->Raise();
        MainThreadRunner::Run([ended] { ended.Cancel(); });
    });
}

IServer::ServerType GravelwingServer::ParseServerType(
    std::optional<std::string_view> serverTypeRaw, std::optional<std::string_view> owner) {
    // A missing type also differs from "activity", so it gives Default and the owner is ignored.
    if (serverTypeRaw != "activity")
        return ServerType::Default;
    return owner ? ServerType::PrivateServer : ServerType::RegularActivity;
}

Engine::Task<> GravelwingServer::Connect(
    Engine::Callback<void()> roomJoinCallback, Engine::Callback<void()> roomJoinFailCallback) {
    _client->OnConnected({this, [this](GravelwingClient& client) {
                              // The id is stored before the task ends, so code that waited for
                              // Connect already finds it in RoomUserId.
                              _roomUserId = client.PlayerId().value_or(0);
                              _connected.TrySetResult();
                          }});
    _client->OnConnectionFailed([connected = _connected](::Gravelwing::ConnectionFailureReason reason) {
        // The cast relies on equal values in both enumerations: a transport reason of 3 becomes
        // AuthenticationFailedTimeout.
        connected.TrySetFailure(ConnectionFailedException(static_cast<ConnectionFailureReason>(reason)));
    });
    _client->OnRoomJoined(
        [joined = OnMainThread(roomJoinCallback), failed = OnMainThread(roomJoinFailCallback)](
            const RoomJoinedResponse& response) {
            if (response.IsSuccess())
                joined();
            else
                failed();
        });
    _ping =
        GravelwingFeatures::PingFeature::Install(_client, PingInterval, LongestSilence, Delivery::Reliable);
    _ping->SetConnectionTimeoutCallback(
        OnMainThread(Engine::Callback<void()>(this, &GravelwingServer::OnConnectionTimeout)));
    // Comes last so that no event can arrive before its handler is registered.
    _client->Connect();
    return _connected.Task();
}

void GravelwingServer::OnConnectionTimeout() {
    // The timer may call this several times before the connection has ended.
    if (_client->PlayerId())
        Disconnect();
}

void GravelwingServer::Disconnect() {
    // Ends a Connect that is still waiting as cancelled; once its task has a result or failure,
    // this changes nothing.
    _connected.TrySetCancelled();
    _client->Disconnect(::Gravelwing::AbortThread::Yes);
}

void GravelwingServer::RegisterForDisconnection(Engine::Callback<void()> disconnectionCallback) {
    _disconnected->Subscribe(OnMainThread(disconnectionCallback));
}

void GravelwingServer::Login(std::string_view, std::string_view, std::string_view, std::string_view) {
    SendMessage("login", {}, Delivery::Reliable);
}

void GravelwingServer::SendMessage(std::string_view key, Engine::ByteView content, Delivery delivery) {
    _client->EmitEvent(key, content, delivery);
}

void GravelwingServer::OnMessage(std::string_view key, MessageCallback callback) {
    _client->OnEvent(key, WithCopyOnMainThread(callback));
}

void GravelwingServer::SendRoomMessage(std::string_view key, Engine::ByteView content, Delivery delivery) {
    _client->EmitRoomEvent(key, content, delivery);
}

void GravelwingServer::OnRoomMessage(std::string_view key, MessageCallback callback) {
    _client->OnRoomEvent(key, WithCopyOnMainThread(callback));
}

void GravelwingServer::OnLocalUserJoinRoom(Engine::Callback<void()> callback) {
    _client->OnRoomJoined([call = MakeWeakCallback(callback)](const RoomJoinedResponse&) { call(); });
}

void GravelwingServer::OnLocalUserLeftRoom(UserCallback handler) {
    // The user's id is read only when the callback runs.
    const auto call = MakeWeakCallback(handler);
    _client->OnRoomLeft({this, [this, call](const ::Gravelwing::RoomLeftResponse&) {
                             // The strong reference keeps the server alive until the posted call
                             // has read the id.
                             MainThreadRunner::Run(
                                 [self = Engine::Ref(this), call] { call(self->RoomUserId()); });
                         }});
}

void GravelwingServer::OnOtherUserJoinedRoom(UserCallback handler) {
    _client->OnOtherUserJoinedRoom(OnMainThread(handler));
}

void GravelwingServer::OnOtherUserLeftRoom(UserCallback handler) {
    _client->OnOtherUserLeftRoom(OnMainThread(handler));
}

// The lookup inserts an empty reference for a new key, which IServer::Requests then fills. Map
// entries do not move on later insertions, so the returned reference stays valid.
Engine::Ref<Engine::Counted>& GravelwingServer::RequestHandlerOf(std::string_view key) {
    return _requestResponseHandlers[std::string(key)];
}

}

#pragma once

#include "engine/core/Event.h"
#include "engine/net/Address.h"
#include "engine/net/BackgroundThread.h"
#include "net/transport/FeatherSerialization.h"
#include "net/transport/HandlerTable.h"
#include "net/transport/RoomResponses.h"

#include <chrono>
#include <mutex>

namespace Gravelwing {

class FrameReader;

// Reliable messages arrive, and in order. Unreliable ones are faster, and may get lost.
enum class Delivery : bool { Unreliable, Reliable };

enum class AbortThread : bool { No, Yes };

// Both are only there while their handlers run: whoever needs the data for longer copies it.
struct Event {
    std::string_view EventName;
    Engine::ByteView Data;
};

struct RoomEvent {
    std::string_view EventName;
    Engine::ByteView Data;
};

// The client's side of the realtime game server: one connection with its handshake, the user's id and room as
// the server assigns them, and events by name. It knows nothing of the game.
//
// Sending never makes the caller wait. If the server stops reading, messages wait for it; when they have
// become too many, the connection ends.
//
// Handlers run on the thread that received the message, in the order in which they were added, and cannot be
// taken out; they end with the object that they belong to. Connect is for the main thread, all else for any.
class GravelwingClient final : public Engine::Counted {
public:
    template <class... Arguments>
    using Handler = Engine::Callback<void(Arguments...)>;

    // Without a port for datagrams, unreliable messages travel like reliable ones. With one, the host is
    // looked up here. Nothing is connected yet.
    GravelwingClient(std::string host, int tcpPort, std::optional<int> udpPort = {});
    // Ends the connection without calling the handlers.
    ~GravelwingClient() override;

    // The id that the server gave this connection; none before the handshake and after the end.
    std::optional<int> PlayerId() const { return _playerId; }

    std::optional<int> RoomId() const { return _roomId; }

    // Connects, blocking the caller. Failure has been reported when this returns; how the handshake went is
    // reported later.
    void Connect();

    // Ends the connection and reports it, also if it had ended before. Does nothing if there never was one.
    void Disconnect(AbortThread abortThread);

    // Sends an event that concerns this user alone.
    void EmitEvent(std::string_view eventName, Engine::ByteView data, Delivery delivery);
    // Sends an event to the room where the user is.
    void EmitRoomEvent(std::string_view eventName, Engine::ByteView data, Delivery delivery);
    void EmitPing(Delivery delivery);

    void OnConnected(Handler<GravelwingClient&> handler) { _onConnectedHandlers.Subscribe(handler); }

    void OnConnectionFailed(Handler<ConnectionFailureReason> handler) {
        _onConnectionFailedHandlers.Subscribe(handler);
    }

    void OnDisconnected(Handler<GravelwingClient&> handler) { _onDisconnectedHandlers.Subscribe(handler); }

    void OnRoomJoined(Handler<const RoomJoinedResponse&> handler) {
        _onRoomJoinedHandlers.Subscribe(handler);
    }

    void OnRoomLeft(Handler<const RoomLeftResponse&> handler) { _onRoomLeftHandlers.Subscribe(handler); }

    void OnPong(Handler<> handler) { _pongHandlers.Subscribe(handler); }

    void OnOtherUserJoinedRoom(Handler<int> handler) { _otherUserJoinedRoomHandlers.Subscribe(handler); }

    void OnOtherUserLeftRoom(Handler<int> handler) { _otherUserLeftRoomHandlers.Subscribe(handler); }

    void OnEvent(std::string_view eventName, Handler<const Event&> handler) {
        _eventHandlers.Add(eventName, handler);
    }

    void OnRoomEvent(std::string_view eventName, Handler<const RoomEvent&> handler) {
        _roomEventHandlers.Add(eventName, handler);
    }

    // How long the server may take to accept the connection, and to answer the handshake after that; at first
    // ten seconds each.
    void SetTimeLimits(std::chrono::milliseconds connecting, std::chrono::milliseconds handshake);

private:
    struct Connection;
    struct Receiver;

    template <class... Arguments>
    using Handlers = Engine::SharedEvent<void(Arguments...)>;

    std::shared_ptr<Connection> CurrentConnection() const;

    void Send(const OutgoingMessage& message, Delivery delivery);
    void SendFrame(Connection& connection, const OutgoingMessage& message);

    // The connection's threads.
    void ListenForData(Connection& connection);
    void ListenForDatagrams(Connection& connection);
    static void SendWhatWaits(Connection& connection);

    // The server's reply, or none if it did not accept the user.
    std::optional<IncomingMessage> ShakeHands(Connection& connection, FrameReader& reader);
    bool Accept(Connection& connection, const IncomingMessage::Connected& message);
    IncomingMessage Read(Connection& connection, FrameReader& reader,
        std::optional<std::chrono::steady_clock::time_point> deadline = {});
    IncomingMessage Decode(const Connection& connection, Engine::ByteView body);

    void Dispatch(Receiver& receiver, IncomingMessage& message);
    void Handle(Receiver& receiver, IncomingMessage::Ping&);
    void Handle(Receiver& receiver, IncomingMessage::Pong&);
    void Handle(Receiver& receiver, IncomingMessage::JoinedRoom& message);
    void Handle(Receiver& receiver, IncomingMessage::LeftRoom& message);
    void Handle(Receiver& receiver, IncomingMessage::Event& message);
    void Handle(Receiver& receiver, IncomingMessage::RoomEvent& message);
    void Handle(Receiver& receiver, IncomingMessage::OtherUserJoinedRoom& message);
    void Handle(Receiver& receiver, IncomingMessage::OtherUserLeftRoom& message);
    void Handle(Receiver& receiver, IncomingMessage::Batch& message);

    template <class Other>
    void Handle(Receiver&, Other&) {}

    template <class T>
    void CallHandlers(const typename HandlerTable<T>::Handlers* handlers, const T& event);

    void End(Connection& connection, AbortThread abortThread);
    void ReportFailedConnection(ConnectionFailureReason reason);
    // Changes what is known of the user, unless the connection has ended meanwhile.
    bool Assign(Connection& connection, std::atomic<std::optional<int>>& place, std::optional<int> value);

    const std::string _host;
    const int _tcpPort;
    std::optional<Engine::Address> _udpRemoteIPEndpoint;
    const FeatherSerialization _serialization;
    std::atomic<std::chrono::milliseconds> _connectingLimit;
    std::atomic<std::chrono::milliseconds> _handshakeLimit;

    std::atomic<std::optional<int>> _playerId;
    std::atomic<std::optional<int>> _roomId;

    std::vector<std::unique_ptr<Engine::BackgroundThread>> _threads;

    // Guards what follows. Never held while handlers run.
    mutable std::mutex _lock;
    std::string _playerKey;
    // Stays when it has ended.
    std::shared_ptr<Connection> _connection;

    Handlers<GravelwingClient&> _onConnectedHandlers;
    Handlers<ConnectionFailureReason> _onConnectionFailedHandlers;
    Handlers<GravelwingClient&> _onDisconnectedHandlers;
    Handlers<const RoomJoinedResponse&> _onRoomJoinedHandlers;
    Handlers<const RoomLeftResponse&> _onRoomLeftHandlers;
    Handlers<> _pongHandlers;
    Handlers<int> _otherUserJoinedRoomHandlers;
    Handlers<int> _otherUserLeftRoomHandlers;
    HandlerTable<Event> _eventHandlers;
    HandlerTable<RoomEvent> _roomEventHandlers;
};

}

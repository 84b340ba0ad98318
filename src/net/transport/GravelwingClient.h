#pragma once

#include "engine/core/Event.h"
#include "engine/net/BackgroundThread.h"
#include "net/transport/FeatherSerialization.h"
#include "net/transport/HandlerTable.h"
#include "net/transport/RoomResponses.h"

#include <chrono>
#include <mutex>

namespace Gravelwing {

class FrameReader;

// Reliable messages arrive, in order. Unreliable ones are faster, but may be lost.
enum class Delivery : bool { Unreliable, Reliable };

enum class AbortThread : bool { No, Yes };

// The name and data are valid only while the handler runs; copy them to keep them.
struct Event {
    std::string_view EventName;
    Engine::ByteView Data;
};

struct RoomEvent {
    std::string_view EventName;
    Engine::ByteView Data;
};

// The client of the realtime game server. It manages one connection: the handshake, the ids of the user and
// the room, which the server assigns, and events by name. It contains no game logic.
//
// Sending never blocks. If the server stops reading, messages are queued; if the queue becomes too long, the
// connection ends.
//
// Handlers run on the receiving thread, in the order in which they were added. They cannot be removed, but
// hold their objects weakly. Connect may be called only on the main thread, all other functions on any
// thread.
class GravelwingClient final : public Engine::Counted {
public:
    template <class... Arguments>
    using Handler = Engine::Callback<void(Arguments...)>;

    // Without a UDP port, unreliable messages are sent like reliable ones. With one, an unknown host is
    // refused at once, and not only by Connect.
    GravelwingClient(std::string host, int tcpPort, std::optional<int> udpPort = {});
    // Ends the connection without calling handlers.
    ~GravelwingClient() override;

    // The user's id on this connection; none before the handshake and after the end.
    std::optional<int> PlayerId() const { return _playerId; }

    std::optional<int> RoomId() const { return _roomId; }

    // Connects and blocks until the server has accepted or refused the TCP connection. A failure is reported
    // to the handlers before the call returns, the result of the handshake later.
    void Connect();

    // Ends the connection and reports it, even if it had already ended. Does nothing before the first
    // connection.
    void Disconnect(AbortThread abortThread);

    // Sends an event for the server only.
    void EmitEvent(std::string_view eventName, Engine::ByteView data, Delivery delivery);
    // Sends an event to the user's room.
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

    // The time limits for the TCP connection and for the server's reply to the handshake. Initially four and
    // ten seconds.
    void SetTimeLimits(std::chrono::milliseconds connecting, std::chrono::milliseconds handshake);

private:
    struct Connection;
    struct Receiver;

    template <class... Arguments>
    using Handlers = Engine::SharedEvent<void(Arguments...)>;

    std::shared_ptr<Connection> CurrentConnection() const;

    void Send(const OutgoingMessage& message, Delivery delivery);
    void SendFrame(Connection& connection, const OutgoingMessage& message);

    // Performs the handshake, then handles the TCP messages. Runs on a thread of its own until the connection
    // ends.
    void ListenForData(Connection& connection);
    // Handles the UDP messages. Runs on a thread of its own until the connection ends.
    void ListenForDatagrams(Connection& connection);
    // Sends the queued frames. Runs on a thread of its own until the connection ends.
    static void ServeSendQueue(Connection& connection);

    // Returns the server's reply, or none if the server did not accept the user.
    std::optional<IncomingMessage> PerformHandshake(Connection& connection, FrameReader& reader);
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

    void EndConnection(Connection& connection, AbortThread abortThread);
    void ReportFailedConnection(ConnectionFailureReason reason);
    // Sets _playerId or _roomId, unless the connection has ended. Returns whether it was set.
    bool SetUnlessEnded(
        Connection& connection, std::atomic<std::optional<int>>& variable, std::optional<int> value);

    const std::string _host;
    const int _tcpPort;
    const std::optional<int> _udpPort;
    const FeatherSerialization _serialization;
    std::atomic<std::chrono::milliseconds> _connectingLimit;
    std::atomic<std::chrono::milliseconds> _handshakeLimit;

    std::atomic<std::optional<int>> _playerId;
    std::atomic<std::optional<int>> _roomId;

    std::vector<std::unique_ptr<Engine::BackgroundThread>> _threads;

    // Guards the two members below, and keeps the ids above from being set after the connection has ended.
    // Never held while handlers run.
    mutable std::mutex _lock;
    std::string _playerKey;
    // The last connection, even if it has ended.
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

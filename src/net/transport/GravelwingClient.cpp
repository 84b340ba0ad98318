#include "net/transport/GravelwingClient.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/net/TcpConnection.h"
#include "engine/net/TimeLimits.h"
#include "engine/net/UdpSocket.h"
#include "engine/values/Text.h"
#include "net/transport/FrameReader.h"
#include "net/transport/SendQueue.h"

namespace Gravelwing {

using Engine::Log;
using std::chrono::steady_clock;

struct GravelwingClient::Connection {
    Connection(std::unique_ptr<Engine::TcpConnection> tcp, std::optional<int> udpPort)
        : Tcp(std::move(tcp))
        , Udp(Tcp->Peer().IsIPv6() ? Engine::UdpSocket::Family::IPv6 : Engine::UdpSocket::Family::IPv4)
        , Outgoing(*Tcp) {
        if (udpPort)
            UdpRemoteIPEndpoint = Tcp->Peer().WithPort(*udpPort);
    }

    // Makes all blocking calls on the sockets and the queue return.
    void Close() {
        Tcp->Close();
        Udp.Close();
        Outgoing.Close();
    }

    const std::unique_ptr<Engine::TcpConnection> Tcp;
    Engine::UdpSocket Udp;
    // None without a UDP port. A host may have several addresses, so it is the one that has answered.
    std::optional<Engine::Address> UdpRemoteIPEndpoint;
    SendQueue Outgoing;
    std::atomic<bool> IsEnded = false;
    std::atomic<bool> IsAborted = false;
    std::atomic<bool> HasLeftRoom = false;
};

// The state of one receiving thread.
struct GravelwingClient::Receiver {
    Receiver(const GravelwingClient& client, Connection& source)
        : Source(source)
        , Events(client._eventHandlers)
        , RoomEvents(client._roomEventHandlers) {}

    Connection& Source;
    HandlerTable<Event>::Reader Events;
    HandlerTable<RoomEvent>::Reader RoomEvents;
};

GravelwingClient::GravelwingClient(std::string host, int tcpPort, std::optional<int> udpPort)
    : _host(std::move(host))
    , _tcpPort(tcpPort)
    , _udpPort(udpPort) {
    const auto limit = [](int seconds) {
        return std::chrono::duration_cast<std::chrono::milliseconds>(
            std::chrono::duration<double>(seconds) * Engine::Part<Engine::TimeLimits>().Factor);
    };
    // The main thread waits for the connection, so that limit is short: the system has asked a host's only
    // address three times by then.
    SetTimeLimits(limit(4), limit(10));
    if (udpPort && Engine::Address::Find(_host, *udpPort).empty()) {
        throw Engine::IoError(
            "Invalid host " + _host + ", no addresses found through DNS and could not parse as IP");
    }
}

GravelwingClient::~GravelwingClient() {
    // The threads use all other members, so they must end first.
    _threads.clear();
}

void GravelwingClient::Connect() {
    std::shared_ptr<Connection> connection;
    try {
        connection = std::make_shared<Connection>(
            Engine::TcpConnection::Open(_host, _tcpPort, steady_clock::now() + _connectingLimit.load()),
            _udpPort);
    } catch (const Engine::IoError&) {
        ReportFailedConnection(ConnectionFailureReason::NoConnection);
        Log::Exception(std::current_exception());
        return;
    } catch (...) {
        ReportFailedConnection(ConnectionFailureReason::Unknown);
        Log::Exception(std::current_exception());
        return;
    }

    _threads.clear();
    _playerId = std::nullopt;
    _roomId = std::nullopt;
    {
        const std::lock_guard lock(_lock);
        _connection = connection;
    }
    const auto stop = [connection] {
        connection->IsAborted = true;
        connection->IsEnded = true;
        connection->Close();
    };
    _threads.push_back(
        std::make_unique<Engine::BackgroundThread>([this, connection] { ListenForData(*connection); }, stop));
    _threads.push_back(std::make_unique<Engine::BackgroundThread>(
        [this, connection] { ListenForDatagrams(*connection); }, stop));
    _threads.push_back(
        std::make_unique<Engine::BackgroundThread>([connection] { ServeSendQueue(*connection); }, stop));
}

void GravelwingClient::Disconnect(AbortThread abortThread) {
    if (const std::shared_ptr<Connection> connection = CurrentConnection())
        EndConnection(*connection, abortThread);
}

void GravelwingClient::EndConnection(Connection& connection, AbortThread abortThread) {
    if (abortThread == AbortThread::Yes)
        connection.IsAborted = true;
    {
        const std::lock_guard lock(_lock);
        connection.IsEnded = true;
    }
    connection.Close();
    try {
        const std::optional<int> room = _roomId;
        // Two threads may end the connection at once, but the room is left only once.
        if (room && !connection.HasLeftRoom.exchange(true))
            _onRoomLeftHandlers.Raise({*room});
        _roomId = std::nullopt;
        _playerId = std::nullopt;
        _onDisconnectedHandlers.ForEach([this](auto&& call) { Log::Guard([&] { call(*this); }); });
    } catch (...) {
        Log::Error(
            "Failed to handle player disconnection " + Engine::DescriptionOf(std::current_exception()));
    }
}

std::shared_ptr<GravelwingClient::Connection> GravelwingClient::CurrentConnection() const {
    const std::lock_guard lock(_lock);
    return _connection;
}

void GravelwingClient::SetTimeLimits(
    std::chrono::milliseconds connecting, std::chrono::milliseconds handshake) {
    _connectingLimit = connecting;
    _handshakeLimit = handshake;
}

// --- Sending ---

void GravelwingClient::EmitEvent(std::string_view eventName, Engine::ByteView data, Delivery delivery) {
    if (!PlayerId()) {
        Log::Warning("User not connected to server, ignoring event " + std::string(eventName));
        return;
    }
    Send(OutgoingMessage::Event{eventName, data}, delivery);
}

void GravelwingClient::EmitRoomEvent(std::string_view eventName, Engine::ByteView data, Delivery delivery) {
    if (!RoomId()) {
        Log::Warning("User not connected to any room, ignoring event " + std::string(eventName));
        return;
    }
    Send(OutgoingMessage::RoomEvent{eventName, data}, delivery);
}

void GravelwingClient::EmitPing(Delivery delivery) {
    if (!PlayerId()) {
        Log::Warning("User not connected to server, ignoring ping");
        return;
    }
    Send(OutgoingMessage::Ping(), delivery);
}

void GravelwingClient::Send(const OutgoingMessage& message, Delivery delivery) {
    const std::shared_ptr<Connection> connection = CurrentConnection();
    if (!connection)
        return;
    const std::optional<int> playerId = _playerId;
    if (delivery == Delivery::Reliable || !playerId || !connection->UdpRemoteIPEndpoint) {
        SendFrame(*connection, message);
        return;
    }
    const std::size_t size = _serialization.CalculateOutputSize(message);
    BigEndianBinaryWriter datagram(8 + size);
    datagram.Write(*playerId);
    datagram.Write(static_cast<std::int32_t>(size));
    _serialization.Serialize(message, datagram);
    connection->Udp.SendTo(*connection->UdpRemoteIPEndpoint, datagram.Written());
}

void GravelwingClient::SendFrame(Connection& connection, const OutgoingMessage& message) {
    const std::size_t size = _serialization.CalculateOutputSize(message);
    BigEndianBinaryWriter frame(4 + size);
    frame.Write(static_cast<std::int32_t>(size));
    _serialization.Serialize(message, frame);
    if (connection.Tcp->IsClosed())
        return;
    try {
        if (connection.Outgoing.Add(frame.Written()))
            return;
        Log::Error("The server has stopped reading. Ending the connection...");
        // The receiving thread notices the end and reports it.
        connection.Close();
    } catch (const Engine::IoError&) {
        Log::Exception(std::current_exception());
    }
}

void GravelwingClient::ServeSendQueue(Connection& connection) {
    try {
        connection.Outgoing.Serve();
    } catch (const Engine::IoError&) {
        // A partly sent message cannot be continued, so the connection ends.
        if (!connection.Tcp->IsClosed())
            Log::Exception(std::current_exception());
        connection.Close();
    }
}

// --- Receiving ---

void GravelwingClient::ListenForData(Connection& connection) {
    Receiver receiver(*this, connection);
    FrameReader reader(*connection.Tcp);
    std::optional<IncomingMessage> reply = PerformHandshake(connection, reader);
    try {
        // The reply may be a batch with further messages.
        if (reply)
            Dispatch(receiver, *reply);
        while (reply && !connection.IsEnded) {
            IncomingMessage message = Read(connection, reader);
            if (message.As<IncomingMessage::Disconnection>())
                break;
            Dispatch(receiver, message);
        }
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    if (!reply)
        connection.Close();
    if (connection.IsAborted)
        Log::Warning("ListenForData Thread aborted because the client ended the connection");
    else if (reply)
        EndConnection(connection, AbortThread::No);
}

void GravelwingClient::ListenForDatagrams(Connection& connection) {
    Receiver receiver(*this, connection);
    Engine::Bytes buffer(64 << 10);
    Engine::Address sender;
    while (true) {
        // Datagrams may come from any sender. An invalid one must not stop the loop.
        try {
            const std::optional<std::size_t> size = connection.Udp.Receive(buffer, sender);
            if (!size)
                break;
            if (sender != connection.UdpRemoteIPEndpoint)
                continue;
            BigEndianBinaryReader datagram({buffer.data(), *size});
            const int length = datagram.ReadInt32();
            if (length <= 0) {
                Log::Error("Received empty message. Ignoring...");
                continue;
            }
            IncomingMessage message = Decode(connection, datagram.ReadBytes(length));
            Dispatch(receiver, message);
        } catch (...) {
            Log::Exception(std::current_exception());
        }
    }
    if (connection.IsAborted)
        Log::Warning("ListenForData Thread aborted because the client ended the connection");
}

IncomingMessage GravelwingClient::Read(
    Connection& connection, FrameReader& reader, std::optional<steady_clock::time_point> deadline) {
    const std::optional<Engine::ByteView> body = reader.Next(deadline);
    if (!body)
        return {IncomingMessage::Disconnection()};
    if (body->empty()) {
        Log::Error("Received empty message. Ignoring...");
        return {IncomingMessage::Invalid()};
    }
    return Decode(connection, *body);
}

IncomingMessage GravelwingClient::Decode(const Connection& connection, Engine::ByteView body) {
    try {
        return _serialization.Deserialize(body);
    } catch (...) {
        if (!connection.Tcp->IsClosed()) {
            Log::Error("Failed to deserialize message: " + Engine::Join(",", body) +
                       Engine::MessageOf(std::current_exception()));
        }
        return {IncomingMessage::Invalid()};
    }
}

// --- Handshake ---

namespace {

// The message itself if it is of this type, or else the first one of this type in a batch.
template <class T>
const T* FindIn(const IncomingMessage& message) {
    if (const auto* batch = message.As<IncomingMessage::Batch>()) {
        for (const IncomingMessage& part : batch->messages) {
            if (const T* found = part.As<T>())
                return found;
        }
    }
    return message.As<T>();
}

}

std::optional<IncomingMessage> GravelwingClient::PerformHandshake(
    Connection& connection, FrameReader& reader) {
    IncomingMessage reply{IncomingMessage::Invalid()};
    try {
        std::unique_lock lock(_lock);
        const std::string playerKey = _playerKey;
        lock.unlock();
        if (playerKey.empty())
            SendFrame(connection, OutgoingMessage::Connect());
        else
            SendFrame(connection, OutgoingMessage::Reconnect{playerKey});
        reply = Read(connection, reader, steady_clock::now() + _handshakeLimit.load());
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    const auto* connected = FindIn<IncomingMessage::Connected>(reply);
    if (connected && Accept(connection, *connected))
        return reply;
    if (const auto* failed = FindIn<IncomingMessage::ConnectionFailed>(reply); failed && !connected) {
        ReportFailedConnection(failed->failureReason);
        return {};
    }
    ReportFailedConnection(ConnectionFailureReason::WrongConnectionResponse);
    if (!connection.IsAborted)
        Log::Error("Received wrong connection response");
    return {};
}

bool GravelwingClient::Accept(Connection& connection, const IncomingMessage::Connected& message) {
    if (!SetUnlessEnded(connection, _playerId, message.playerId))
        return false;
    {
        const std::lock_guard lock(_lock);
        _playerKey = message.playerKey;
    }
    _onConnectedHandlers.ForEach([this](auto&& call) { Log::Guard([&] { call(*this); }); });
    return true;
}

void GravelwingClient::ReportFailedConnection(ConnectionFailureReason reason) {
    _onConnectionFailedHandlers.ForEach([&](auto&& call) { Log::Guard([&] { call(reason); }); });
}

bool GravelwingClient::SetUnlessEnded(
    Connection& connection, std::atomic<std::optional<int>>& variable, std::optional<int> value) {
    const std::lock_guard lock(_lock);
    if (connection.IsEnded)
        return false;
    variable = value;
    return true;
}

// --- Handling ---

void GravelwingClient::Dispatch(Receiver& receiver, IncomingMessage& message) {
    if (message.As<IncomingMessage::Invalid>())
        return;
    if (!PlayerId()) {
        Log::Warning("Received message but user is not connected. Skipping...");
        return;
    }
    std::visit([&](auto& content) { Handle(receiver, content); }, message.Content);
}

void GravelwingClient::Handle(Receiver& receiver, IncomingMessage::Ping&) {
    SendFrame(receiver.Source, OutgoingMessage::Pong());
}

void GravelwingClient::Handle(Receiver&, IncomingMessage::Pong&) {
    _pongHandlers.Raise();
}

void GravelwingClient::Handle(Receiver& receiver, IncomingMessage::JoinedRoom& message) {
    if (!SetUnlessEnded(
            receiver.Source, _roomId, message.Success ? std::optional(message.RoomId) : std::nullopt))
        return;
    if (message.Success)
        _onRoomJoinedHandlers.Raise({RoomJoinedResponse::Success{message.RoomId}});
    else
        _onRoomJoinedHandlers.Raise({RoomJoinedResponse::Failure{message.FailureReason}});
}

void GravelwingClient::Handle(Receiver& receiver, IncomingMessage::LeftRoom& message) {
    const std::optional<int> room = RoomId();
    if (room != message.roomId) {
        Log::Error(
            Engine::Format("Received a left room {0} message but current room is {1}", message.roomId, room));
        return;
    }
    if (SetUnlessEnded(receiver.Source, _roomId, {}))
        _onRoomLeftHandlers.Raise({message.roomId});
}

void GravelwingClient::Handle(Receiver& receiver, IncomingMessage::Event& message) {
    const auto* handlers = receiver.Events.Find(message.eventName);
    CallHandlers<Event>(handlers, {message.eventName, message.data});
}

void GravelwingClient::Handle(Receiver& receiver, IncomingMessage::RoomEvent& message) {
    if (!RoomId())
        return;
    const auto* handlers = receiver.RoomEvents.Find(message.eventName);
    CallHandlers<RoomEvent>(handlers, {message.eventName, message.data});
}

void GravelwingClient::Handle(Receiver&, IncomingMessage::OtherUserJoinedRoom& message) {
    _otherUserJoinedRoomHandlers.Raise(message.userId);
}

void GravelwingClient::Handle(Receiver&, IncomingMessage::OtherUserLeftRoom& message) {
    _otherUserLeftRoomHandlers.Raise(message.userId);
}

void GravelwingClient::Handle(Receiver& receiver, IncomingMessage::Batch& message) {
    for (IncomingMessage& part : message.messages)
        Dispatch(receiver, part);
}

template <class T>
void GravelwingClient::CallHandlers(const typename HandlerTable<T>::Handlers* handlers, const T& event) {
    if (!handlers)
        return;
    handlers->ForEach([&](auto&& call) {
        try {
            call(event);
        } catch (...) {
            const std::exception_ptr failure = std::current_exception();
            Log::Error(Engine::Format(
                "Failed to execute handler for event {0}: {1}", event.EventName, Engine::MessageOf(failure)));
            Log::Exception(failure);
        }
    });
}

}

/*
 * Runs a server for TCP frames and UDP datagrams on the loopback interface, with a thread of its
 * own. Serve waits for the sockets, Read and ReadDatagrams cut out messages, and Handle passes
 * events to the handler that is registered for their key. Answers are queued by User::SendBytes
 * and sent by Write on the thread's next pass, while datagrams go out at once. One lock guards the
 * users, the handlers and the clock; it is held while handlers run and is taken again by the
 * methods they call, so it must be recursive.
 */
#include "localserver/GameServer.h"

#include <algorithm>
#include <arpa/inet.h>
#include <array>
#include <cstdio>
#include <fcntl.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <random>
#include <sys/eventfd.h>
#include <unistd.h>

namespace LocalServer {

namespace {

// This is 16,777,216 bytes. Read ends the connection of a client that announces a longer frame,
// before collecting it.
constexpr std::int32_t LongestFrame = 16 << 20;

sockaddr_in Loopback(int port) {
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    return address;
}

// Opens a socket on the port. For port 0 the system picks one, and the argument gets its number.
int OpenSocket(int type, int& port) {
    // The sockets must not block: Accept and ReadDatagrams call them until nothing is left, while
    // the lock is held.
    const int opened = socket(AF_INET, type | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (type == SOCK_STREAM) {
        // A new server may use the port of one that has just ended. For datagrams, this option would let two
        // servers share a port, and each would miss what the other gets.
        const int on = 1;
        setsockopt(opened, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    }
    sockaddr_in address = Loopback(port);
    if (bind(opened, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 ||
        (type == SOCK_STREAM && listen(opened, SOMAXCONN) != 0))
        throw std::runtime_error("The game server cannot use port " + std::to_string(port));
    socklen_t length = sizeof address;
    getsockname(opened, reinterpret_cast<sockaddr*>(&address), &length);
    port = ntohs(address.sin_port);
    return opened;
}

// The key has 32 hexadecimal digits. A client that sends it again in a later handshake gets its
// former user back.
std::string NewKey() {
    std::random_device random;
    std::string key;
    for (int i = 0; i < 32; ++i)
        key += "0123456789abcdef"[random() % 16];
    return key;
}

}

User::User(GameServer& server, int id, std::string key)
    : Id(id)
    , Key(std::move(key))
    , _server(server) {}

std::optional<int> User::Room() const {
    const std::lock_guard lock(_server._lock);
    return _room;
}

bool User::IsConnected() const {
    const std::lock_guard lock(_server._lock);
    return _socket >= 0;
}

std::optional<int> User::DatagramPort() const {
    const std::lock_guard lock(_server._lock);
    return _datagramAddress ? std::optional<int>(ntohs(_datagramAddress->sin_port)) : std::nullopt;
}

void User::Send(std::string_view body) {
    SendBytes(Wire::Frame(body));
}

// Only queues the bytes, so it can be called on any thread without waiting for the client. Without
// a connection, or after Disconnect, they are dropped.
void User::SendBytes(std::string_view bytes) {
    const std::lock_guard lock(_server._lock);
    if (_socket < 0 || _isLeaving)
        return;
    _toSend += bytes;
    _server.Wake();
}

// The address is known once the client has sent a valid datagram of its own. Until then, nothing
// is sent.
void User::SendDatagram(std::string_view bytes) {
    const std::lock_guard lock(_server._lock);
    if (!_datagramAddress)
        return;
    sendto(_server._datagramSocket, bytes.data(), bytes.size(), 0,
        reinterpret_cast<const sockaddr*>(&*_datagramAddress), sizeof *_datagramAddress);
}

// The connection stays open until Write has sent what was queued before; later messages are
// dropped.
void User::Disconnect() {
    const std::lock_guard lock(_server._lock);
    if (_socket < 0)
        return;
    _isLeaving = true;
    _server.Wake();
}

// The answer goes over TCP even if the event came as a datagram.
void ReceivedEvent::Reply(std::string_view payload) const {
    Sender.Send(IsRoomEvent ? Wire::RoomEvent(Key, payload) : Wire::Event(Key, payload));
}

// Members are initialized in the order of their declaration, and two things depend on it.
// OpenSocket replaces a port of 0 in the argument, so the sockets must come before the port
// members. The thread starts at once, so it must come after all that Serve uses.
GameServer::GameServer(int tcpPort, int udpPort)
    : _listener(OpenSocket(SOCK_STREAM, tcpPort))
    , _datagramSocket(OpenSocket(SOCK_DGRAM, udpPort))
    , _wakeEvent(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC))
    , _tcpPort(tcpPort)
    , _udpPort(udpPort)
    , _connectHandler([](User& user) { user.Send(Wire::Connected(user.Id, user.Key)); })
    , _pingHandler([](User& user) { user.Send(Wire::Pong()); })
    , _pongHandler([](User&) {})
    , _thread([this] { Serve(); }) {}

void GameServer::Stop() {
    {
        const std::lock_guard lock(_lock);
        _isEnding = true;
        Wake();
    }
    // The lock has been released here, because the thread needs it to finish its pass. A handler
    // on that thread must not call this, as a thread cannot join itself.
    if (_thread.joinable())
        _thread.join();
}

GameServer::~GameServer() {
    Stop();
    for (const auto& user : _users) {
        if (user->_socket >= 0)
            close(user->_socket);
    }
    close(_listener);
    close(_datagramSocket);
    close(_wakeEvent);
}

void GameServer::On(std::string key, std::function<void(const ReceivedEvent&)> handler) {
    const std::lock_guard lock(_lock);
    _handlers[std::move(key)] = std::move(handler);
}

void GameServer::SetConnectHandler(std::function<void(User&)> handler) {
    const std::lock_guard lock(_lock);
    _connectHandler = std::move(handler);
}

void GameServer::SetPingHandler(std::function<void(User&)> handler) {
    const std::lock_guard lock(_lock);
    _pingHandler = std::move(handler);
}

void GameServer::SetPongHandler(std::function<void(User&)> handler) {
    const std::lock_guard lock(_lock);
    _pongHandler = std::move(handler);
}

void GameServer::SetLeaveHandler(std::function<void(User&, int)> handler) {
    const std::lock_guard lock(_lock);
    _leaveHandler = std::move(handler);
}

// Handlers add up here, while the other setters replace the previous one. A tick handler must not
// add another, since Tick is iterating over the list.
void GameServer::OnTick(std::function<void()> handler) {
    const std::lock_guard lock(_lock);
    _tickHandlers.push_back(std::move(handler));
}

void GameServer::SetTickInterval(std::chrono::milliseconds interval) {
    const std::lock_guard lock(_lock);
    _tickInterval = interval;
    _nextTick = std::chrono::steady_clock::now() + interval;
    // The thread may be waiting without a time limit, so it has to be woken to learn of the new
    // interval.
    Wake();
}

std::chrono::milliseconds GameServer::Now() const {
    const std::lock_guard lock(_lock);
    return _now;
}

// The delay is measured on the server's own clock, which moves only in Tick.
void GameServer::After(std::chrono::milliseconds delay, std::function<void()> function) {
    const std::lock_guard lock(_lock);
    _delayed.emplace(_now + delay, std::move(function));
}

void GameServer::Tick(std::chrono::milliseconds passed) {
    const std::lock_guard lock(_lock);
    _now += passed;
    // Each function is taken out before it runs, so it may call After itself. If the clock goes
    // from 1000 to 1050, a function due at 1040 sees 1050, and one that it adds with a delay of 0
    // still runs in this loop.
    while (!_delayed.empty() && _delayed.begin()->first <= _now)
        _delayed.extract(_delayed.begin()).mapped()();
    for (const auto& handler : _tickHandlers)
        handler();
}

User& GameServer::UserOf(int id) {
    const std::lock_guard lock(_lock);
    // Ids count from 1 in the order of the list, from which nobody is removed. An unknown id
    // throws.
    return *_users.at(static_cast<std::size_t>(id - 1));
}

void GameServer::Join(User& user, int room) {
    const std::lock_guard lock(_lock);
    Leave(user);
    std::vector<int> others;
    for (const User* other : UsersIn(room))
        others.push_back(other->Id);
    // The others are listed and told before the user's room is set, so he is in neither group. If
    // 3 joins 1 and 2, they hear of 3, and 3 gets the list of 1 and 2.
    SendToRoom(room, Wire::OtherUserJoinedRoom(room, user.Id));
    user._room = room;
    user.Send(Wire::JoinedRoom(room, others));
}

void GameServer::Leave(User& user) {
    const std::lock_guard lock(_lock);
    // The room is cleared first, so the leave handler no longer finds the user there and gets the
    // number as an argument. A nested call does nothing.
    const std::optional<int> room = std::exchange(user._room, {});
    if (!room)
        return;
    user.Send(Wire::LeftRoom(*room));
    _leaveHandler(user, *room);
    SendToRoom(*room, Wire::OtherUserLeftRoom(*room, user.Id));
}

std::vector<User*> GameServer::UsersIn(int room) {
    const std::lock_guard lock(_lock);
    std::vector<User*> found;
    for (const auto& user : _users) {
        if (user->_room == room)
            found.push_back(user.get());
    }
    return found;
}

void GameServer::SendToRoom(int room, std::string_view body) {
    const std::lock_guard lock(_lock);
    for (User* user : UsersIn(room))
        user->Send(body);
}

void GameServer::Wake() {
    // The event stays set until Serve reads it, so a call just before poll is not lost.
    eventfd_write(_wakeEvent, 1);
}

// Milliseconds until the next tick, or -1 if there is no interval.
int GameServer::WaitingTime() const {
    if (_tickInterval.count() == 0)
        return -1;
    // Rounding up keeps ticks from coming early: with 0.4 ms left the result is 1, not 0, which
    // Serve takes as due. An overdue tick gives 0.
    const auto left =
        std::chrono::ceil<std::chrono::milliseconds>(_nextTick - std::chrono::steady_clock::now());
    return static_cast<int>(std::max<std::int64_t>(left.count(), 0));
}

void GameServer::Serve() {
    std::unique_lock lock(_lock);
    while (!_isEnding) {
        if (WaitingTime() == 0) {
            // Adding to the planned time lets late ticks catch up, one per pass. With an interval
            // of 50 ms and a delay of 120 ms, three ticks follow each other without waiting.
            _nextTick += _tickInterval;
            Tick(_tickInterval);
        }
        std::vector<User*> polled;
        std::vector<pollfd> polls = {
            {_wakeEvent, POLLIN, 0}, {_listener, POLLIN, 0}, {_datagramSocket, POLLIN, 0}};
        for (const auto& user : _users) {
            if (user->_socket >= 0)
                Write(*user);
            // Write may have ended the connection.
            if (user->_socket < 0)
                continue;
            polled.push_back(user.get());
            // POLLOUT is requested only while bytes are left; otherwise poll would return at once
            // on every pass.
            polls.push_back(
                {user->_socket, static_cast<short>(user->_toSend.empty() ? POLLIN : POLLIN | POLLOUT), 0});
        }
        const int waitingTime = WaitingTime();

        // Other threads can use the server only while the lock is released for poll.
        lock.unlock();
        poll(polls.data(), polls.size(), waitingTime);
        lock.lock();

        eventfd_t ignored = 0;
        eventfd_read(_wakeEvent, &ignored);
        if (polls[1].revents)
            Accept();
        if (polls[2].revents)
            ReadDatagrams();
        // The first three entries of polls are not users, hence the offset. Errors and hang-ups go
        // to Read as well, where recv reports them.
        for (std::size_t i = 0; i < polled.size(); ++i) {
            // A user may have lost his socket meanwhile, or have returned with another one.
            if (polls[i + 3].revents & ~POLLOUT && polled[i]->_socket == polls[i + 3].fd)
                Read(*polled[i]);
        }
    }
}

void GameServer::Accept() {
    while (true) {
        const int accepted = accept4(_listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (accepted < 0)
            return;
        // Small frames are sent at once instead of being held back to be merged.
        const int on = 1;
        setsockopt(accepted, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        _users.emplace_back(new User(*this, static_cast<int>(_users.size()) + 1, NewKey()));
        _users.back()->_socket = accepted;
    }
}

void GameServer::ReadDatagrams() {
    std::array<char, 65536> buffer;
    while (true) {
        sockaddr_in sender = {};
        socklen_t length = sizeof sender;
        const ssize_t size = recvfrom(
            _datagramSocket, buffer.data(), buffer.size(), 0, reinterpret_cast<sockaddr*>(&sender), &length);
        if (size < 0)
            return;
        const std::string_view datagram(buffer.data(), static_cast<std::size_t>(size));
        if (datagram.size() < 8)
            continue;
        const int id = Wire::ToNumber(datagram);
        const std::string_view body = datagram.substr(8);
        // A datagram starts with the user's id and the body's length, 4 bytes each. With a body of
        // 10 bytes it has 18 in all. The id is checked first because UserOf would throw.
        if (id < 1 || id > static_cast<int>(_users.size()) ||
            Wire::ToNumber(datagram.substr(4)) != std::ssize(body))
            continue;
        User& user = UserOf(id);
        if (!user._hasShakenHands)
            continue;
        // The latest sender's address counts, so answers follow a client that changes its port.
        user._datagramAddress = sender;
        Handle(user, body, false);
    }
}

void GameServer::Read(User& user) {
    std::array<char, 65536> buffer;
    const ssize_t size = recv(user._socket, buffer.data(), buffer.size(), 0);
    if (size < 0 && (errno == EAGAIN || errno == EINTR))
        return;
    if (size <= 0) {
        End(user);
        return;
    }
    // Datagrams that were sent before these bytes have arrived by now. They are handled first.
    ReadDatagrams();
    // The bytes are moved to a local string because a handshake may clear or switch the users'
    // buffers while they are being read.
    std::string received = std::move(user._received);
    received.append(buffer.data(), static_cast<std::size_t>(size));
    std::string_view left = received;
    User* sender = &user;
    while (left.size() >= 4) {
        const std::int32_t length = Wire::ToNumber(left);
        if (length < 1 || length > LongestFrame) {
            End(*sender);
            return;
        }
        // A frame of length 5 takes 9 bytes. If 7 have arrived, they are kept for the next call.
        if (std::ssize(left) < 4 + length)
            break;
        // A handshake may hand the connection to another user, who then also gets the remaining
        // bytes.
        sender = &Handle(*sender, left.substr(4, static_cast<std::size_t>(length)), true);
        left.remove_prefix(4 + static_cast<std::size_t>(length));
    }
    sender->_received = left;
}

void GameServer::Write(User& user) {
    while (!user._toSend.empty()) {
        // Without MSG_NOSIGNAL, writing to a connection that the client has closed could end the
        // process by a signal.
        const ssize_t sent = send(user._socket, user._toSend.data(), user._toSend.size(), MSG_NOSIGNAL);
        if (sent < 0) {
            if (errno != EAGAIN && errno != EINTR)
                End(user);
            return;
        }
        user._toSend.erase(0, static_cast<std::size_t>(sent));
    }
    if (user._isLeaving)
        End(user);
}

void GameServer::End(User& user) {
    // The socket is reset before Leave, so that messages to this user are dropped instead of
    // filling the buffers again. His id and key remain for a return.
    close(std::exchange(user._socket, -1));
    // User objects are never deleted, so a disconnected one must need little memory.
    for (std::string* buffer : {&user._toSend, &user._received}) {
        buffer->clear();
        buffer->shrink_to_fit();
    }
    user._isLeaving = false;
    user._hasShakenHands = false;
    user._datagramAddress = {};
    Leave(user);
}

User& GameServer::Handle(User& user, std::string_view body, bool isReliable) {
    using Wire::FromClient;
    const auto type = static_cast<FromClient>(body.empty() ? 0 : body[0]);
    // A repeated handshake is ignored, and so is everything else before the first one.
    if (type == FromClient::Connect || type == FromClient::Reconnect)
        return user._hasShakenHands ? user : ShakeHands(user, body.substr(1));
    if (!user._hasShakenHands)
        return user;
    if (type == FromClient::Ping)
        _pingHandler(user);
    if (type == FromClient::Pong)
        _pongHandler(user);
    if ((type != FromClient::Event && type != FromClient::RoomEvent) || body.size() < 2)
        return user;

    // The cast keeps lengths above 127 from becoming negative where char is signed. For the key
    // "tel" the length is 3, and the payload starts at byte 5.
    const std::size_t keyLength = static_cast<unsigned char>(body[1]);
    const std::string_view key = body.substr(2, keyLength);
    const auto handler = _handlers.find(key);
    if (handler == _handlers.end() || body.size() < 2 + keyLength)
        return user;
    // An exception that left the server's thread would end the whole program.
    try {
        handler->second({user, key, body.substr(2 + keyLength), type == FromClient::RoomEvent, isReliable});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game server failed to handle an event: %s\n", error.what());
    }
    return user;
}

// Returns the user whom the connection belongs to: the one with this key, if there is one.
User& GameServer::ShakeHands(User& user, std::string_view key) {
    User* known = &user;
    for (const auto& other : _users) {
        if (!key.empty() && other->Key == key)
            known = other.get();
    }
    if (known != &user) {
        // The user's old connection gives way to the new one, and he leaves his room. The user
        // object made for the new connection stays in the list without a socket, so that ids keep
        // matching positions.
        if (known->_socket >= 0)
            End(*known);
        known->_socket = std::exchange(user._socket, -1);
    }
    known->_hasShakenHands = true;
    _connectHandler(*known);
    return *known;
}

}

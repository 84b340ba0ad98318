#pragma once

#include "localserver/Wire.h"

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <netinet/in.h>
#include <optional>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

namespace LocalServer {

class GameServer;

// A client that has connected to the game server. The object remains after the connection has ended, and the
// client can return by sending the key. Thread-safe.
class User {
public:
    const int Id;
    const std::string Key;

    std::optional<int> Room() const;
    bool IsConnected() const;

    // The client's port for datagrams. None until the client has sent one.
    std::optional<int> DatagramPort() const;

    // Sends a message body, as Wire.h makes them, in a frame. Does nothing if the client is not connected.
    void Send(std::string_view body);

    // Sends raw bytes: for tests with malformed data.
    void SendBytes(std::string_view bytes);
    void SendDatagram(std::string_view bytes);

    // Closes the connection once everything has been sent.
    void Disconnect();

private:
    friend class GameServer;

    User(GameServer& server, int id, std::string key);

    GameServer& _server;
    std::optional<int> _room;
    int _socket = -1;
    bool _hasShakenHands = false;
    bool _isLeaving = false;
    std::string _received;
    std::string _toSend;
    std::optional<sockaddr_in> _datagramAddress;
};

struct ReceivedEvent {
    User& Sender;
    std::string_view Key;
    std::string_view Payload;
    bool IsRoomEvent;
    bool IsReliable;

    // Sends an event with the same key back to the sender.
    void Reply(std::string_view payload) const;
};

// A game server on this machine, for playing alone and for tests, with real sockets, rooms, and any number of
// users. It passes each event to the handler of its key. The handlers run on the server's own thread, one at
// a time, while the server does nothing else.
class GameServer {
public:
    // Port 0 picks a free one.
    explicit GameServer(int tcpPort = 0, int udpPort = 0);
    ~GameServer();
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;

    // Stops serving. Needed before anything is destroyed that the handlers use.
    void Stop();

    int TcpPort() const { return _tcpPort; }

    int UdpPort() const { return _udpPort; }

    // --- Handlers ---

    // Sets the handler for events with this key, in place of an earlier one. Events without a handler are
    // dropped.
    void On(std::string key, std::function<void(const ReceivedEvent&)> handler);

    // Answers requests with this key. The function fills in the response, whose header is complete already.
    template <class Request, class Response>
    void OnRequest(std::string key, std::function<void(User&, const Request&, Response&)> answer) {
        On(std::move(key), [answer = std::move(answer)](const ReceivedEvent& event) {
            Request request;
            if (!request.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size())))
                throw std::runtime_error("The request is no message of its type");
            Response response;
            response.mutable_header()->set_id(request.header().id());
            answer(event.Sender, request, response);
            event.Reply(response.SerializeAsString());
        });
    }

    // Replaces the answer to a new connection.
    void SetConnectHandler(std::function<void(User&)> handler);
    // Replaces the answer to a ping.
    void SetPingHandler(std::function<void(User&)> handler);
    // Replaces what is done with a pong.
    void SetPongHandler(std::function<void(User&)> handler);

    // The function is called when a user has left a room, also by losing the connection. The others in the
    // room are told after that.
    void SetLeaveHandler(std::function<void(User&, int room)> handler);

    // Adds a function that is called at each tick. Ticks come at the interval, and with each call of Tick.
    void OnTick(std::function<void()> handler);
    void SetTickInterval(std::chrono::milliseconds interval);

    // Ticks once, after the server's clock has advanced by this time.
    void Tick(std::chrono::milliseconds passed = {});

    // The server's clock. It begins at 0 and advances with each tick.
    std::chrono::milliseconds Now() const;

    // Calls the function once, at the first tick after this delay.
    void After(std::chrono::milliseconds delay, std::function<void()> function);

    // Calls the function while no handler runs, and returns its result.
    template <class F>
    auto Locked(F function) const {
        const std::lock_guard lock(_lock);
        return function();
    }

    // --- Users and rooms ---

    // The user with this id, who must have connected before.
    User& UserOf(int id);

    // Moves the user into a room, and tells him and the others there.
    void Join(User& user, int room);
    void Leave(User& user);

    std::vector<User*> UsersIn(int room);

    // Sends a message body to everybody in the room.
    void SendToRoom(int room, std::string_view body);

private:
    friend class User;

    using TimePoint = std::chrono::steady_clock::time_point;

    void Serve();
    int WaitingTime() const;
    void Wake();
    void Accept();
    void ReadDatagrams();
    void Read(User& user);
    void Write(User& user);
    void End(User& user);
    User& Handle(User& user, std::string_view body, bool isReliable);
    User& ShakeHands(User& user, std::string_view key);

    int _listener;
    int _datagramSocket;
    int _wakeEvent;
    int _tcpPort = 0;
    int _udpPort = 0;
    // Recursive, because handlers call back into the server.
    mutable std::recursive_mutex _lock;
    std::vector<std::unique_ptr<User>> _users;
    std::map<std::string, std::function<void(const ReceivedEvent&)>, std::less<>> _handlers;
    std::function<void(User&)> _connectHandler;
    std::function<void(User&)> _pingHandler;
    std::function<void(User&)> _pongHandler;
    std::function<void(User&, int)> _leaveHandler = [](User&, int) {};
    std::vector<std::function<void()>> _tickHandlers;
    std::chrono::milliseconds _tickInterval{0};
    TimePoint _nextTick;
    std::chrono::milliseconds _now{0};
    // Delayed functions by the time when they are due.
    std::multimap<std::chrono::milliseconds, std::function<void()>> _delayed;
    bool _isEnding = false;
    std::thread _thread;
};

}

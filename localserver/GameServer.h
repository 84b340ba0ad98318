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

// Someone who has connected to the game server. Stays known after the connection has ended, and may come back
// by the key. All of it is for any thread.
class User {
public:
    const int Id;
    const std::string Key;

    std::optional<int> Room() const;
    bool IsConnected() const;

    // Where datagrams to the user go, once one has come from there.
    std::optional<int> DatagramPort() const;

    // Sends a body of Wire.h in a frame of its own; nothing if the user is not connected.
    void Send(std::string_view body);

    // The same as a datagram, once the user has sent one.
    void SendUnreliably(std::string_view body);

    // What no game server sends: bytes as they are.
    void SendBytes(std::string_view bytes);
    void SendDatagram(std::string_view bytes);

    // Ends the connection when everything has been sent.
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

    // Sends an event under the same key, to where this one came from.
    void Reply(std::string_view payload) const;
};

// A game server on this machine, for playing alone and for tests: real sockets, any number of users, rooms.
// What it does with an event is up to a table of handlers. They run on the server's own thread, one at a
// time, and so does nothing else of the server meanwhile.
class GameServer {
public:
    // Port 0 takes any that is free.
    explicit GameServer(int tcpPort = 0, int udpPort = 0);
    ~GameServer();
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;

    // Serves nobody any more. For whoever owns what the handlers use, and goes before the server.
    void Stop();

    int TcpPort() const { return _tcpPort; }

    int UdpPort() const { return _udpPort; }

    // --- What it does ---

    // The handler of an event's key, in place of an earlier one. Events without one are dropped.
    void On(std::string key, std::function<void(const ReceivedEvent&)> handler);

    // Answers requests under the key: the function fills in the reply, whose header is done.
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

    // How it answers who wants to connect, and a ping; and what it does when a ping of its own is answered.
    void SetWelcome(std::function<void(User&)> welcome);
    void SetPingAnswer(std::function<void(User&)> answer);
    void SetPongHandler(std::function<void(User&)> handler);

    // Called when a user has left a room, also by losing the connection; the others hear of it after that.
    void SetFarewell(std::function<void(User&, int room)> farewell);

    // Called at each tick. Ticks come at an interval, or by hand.
    void OnTick(std::function<void()> handler);
    void SetTickInterval(std::chrono::milliseconds interval);

    // Ticks once, as if so much time had passed since the last tick.
    void Tick(std::chrono::milliseconds passed = {});

    // The server's own clock. It begins at 0 and goes on at each tick.
    std::chrono::milliseconds Now() const;

    // Calls the function once, at the first tick when so much time has passed by this clock.
    void After(std::chrono::milliseconds delay, std::function<void()> function);

    // Does something while no handler runs.
    template <class F>
    auto Locked(F function) const {
        const std::lock_guard lock(_lock);
        return function();
    }

    // --- Users and rooms ---

    // The user with this id, who must have been connected once.
    User& UserOf(int id);

    // Puts the user into a room, out of the one where he was; tells him and those who are there.
    void Join(User& user, int room);
    void Leave(User& user);

    std::vector<User*> UsersIn(int room);

    // Sends a body to everybody in the room.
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
    int _datagrams;
    int _wake;
    int _tcpPort = 0;
    int _udpPort = 0;
    // Handlers call back into the server.
    mutable std::recursive_mutex _lock;
    std::vector<std::unique_ptr<User>> _users;
    std::map<std::string, std::function<void(const ReceivedEvent&)>, std::less<>> _handlers;
    std::function<void(User&)> _welcome;
    std::function<void(User&)> _pingAnswer;
    std::function<void(User&)> _pongHandler;
    std::function<void(User&, int)> _farewell = [](User&, int) {};
    std::vector<std::function<void()>> _tickHandlers;
    std::chrono::milliseconds _tickInterval{0};
    TimePoint _nextTick;
    std::chrono::milliseconds _now{0};
    // By the moment when they are due.
    std::multimap<std::chrono::milliseconds, std::function<void()>> _delayed;
    bool _isEnding = false;
    std::thread _thread;
};

}

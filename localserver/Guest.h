#pragma once

#include "localserver/Positions.h"
#include "localserver/Wire.h"
#include "protocol/profile.pb.h"

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

namespace LocalServer {

// Where guests may go, and what they look like.
struct GuestPlace {
    struct Seat {
        // As the game server knows it.
        std::string Id;
        Point Place;
        // Where one stands beside it.
        Point Beside;
    };

    // Where drinks are served.
    struct Counter {
        // Where they are put down, and where guests stand before it.
        Point Place;
        std::vector<Point> Front;
        // What one can ask for: ids of items.
        std::vector<int> Drinks;
        // Which part of all ways leads there.
        double Popularity = 0.03;
    };

    // They walk straight from any of these points to any other, and begin at one of them.
    std::vector<Point> Ways;
    // Whether nothing stands between two points; without it, nothing does.
    std::function<bool(const Point&, const Point&)> IsClear;
    std::vector<Seat> Seats;
    // None if nobody serves anything.
    std::optional<Counter> Bar;
    // Whether they go away now and then, and come back.
    bool IsLeft = true;
    // What one of them may wear together.
    std::vector<std::vector<int>> Looks = {{}};
};

// Another player, who plays by himself over a connection of his own: he logs in, walks about, jumps, sits,
// gets up, orders a drink and takes it along if somebody serves it, leaves and comes back. Whoever asks for
// his friendship gets it. He tells his pose as the game does; some of his datagrams come late, twice or
// never. Like the server, he shares no code with the game.
class Guest {
public:
    // Where he is and how he is turned, in degrees.
    struct Pose {
        Point Place;
        float Yaw = 0;
    };

    // Leads his next login to where his friends are, and gives whether he is elsewhere.
    using Call = std::function<bool()>;

    // The seed makes his name and all that he does. The place stays with the caller. Without a token he logs
    // in by his user id; without a call he stays on one server.
    Guest(int tcpPort, int udpPort, const GuestPlace& place, unsigned seed, std::string token = {},
        Call call = {});
    ~Guest();
    Guest(const Guest&) = delete;
    Guest& operator=(const Guest&) = delete;

    // Lives on until this moment, in seconds of a clock that only goes forwards.
    void Update(double now);

    static std::string UserIdOf(unsigned seed);
    static std::string NicknameOf(unsigned seed);

    // Asks somebody for his friendship, as soon as he is in the world himself.
    void AskForFriendship(std::string userId) { _toAsk = std::move(userId); }

    const std::string& UserId() const { return _userId; }

    // Whether others can see him.
    bool IsInWorld() const { return _state >= State::Walking; }

    bool IsSeated() const { return _state == State::Seated; }

    const Pose& CurrentPose() const { return _pose; }

    // How many datagrams with his pose have left so far.
    int SentPoses() const { return _sentPoses; }

private:
    enum class State { Away, Connecting, LoggingIn, Walking, Resting, Seated, Waiting };

    struct Datagram {
        double Due;
        std::string Body;
    };

    // --- The connection ---

    void Connect();
    void Disconnect();
    void Receive();
    void Handle(std::string_view body);
    void HandleEvent(std::string_view key, std::string_view payload);
    void Send(std::string_view body) const;
    void SendDue(double now);

    template <class Message>
    void SendToRoom(std::string_view key, const Message& message) const {
        Send(Wire::RoomEvent(key, message.SerializeAsString()));
    }

    // --- What he does ---

    void Step(double now);
    void Walk(float seconds);
    void ChooseWay(double now);
    com::quenlow::zimbary::serialization::protobuf::Dna MakeDna();

    // --- His drink ---

    // The slot of what he holds.
    std::string Hand() const;
    // Stands before the bar, and tells what he would like.
    void Order(double now);
    // Whether something that he waits for has been put down there.
    void LookAtBar(std::string_view positions);
    void Take(const std::string& thing);
    // 0 takes the wish back.
    void Wish(int item);
    void ThrowAway();

    void SendFriendRequests(double now);
    void AskForSeat(const std::string& seat, bool isTaken) const;
    void Sample(double now);

    double Draw(double from, double to) { return std::uniform_real_distribution(from, to)(_random); }

    bool Chance(double part) { return Draw(0, 1) < part; }

    template <class T>
    const T& Any(const std::vector<T>& list) {
        return list[static_cast<std::size_t>(Draw(0, static_cast<double>(list.size()))) % list.size()];
    }

    const int _tcpPort;
    const int _udpPort;
    const GuestPlace& _place;
    std::mt19937 _random;
    const std::string _userId;
    const std::string _token;
    const Call _call;
    const std::string _nickname;
    const std::vector<int> _look;

    int _socket = -1;
    int _datagrams = -1;
    std::string _received;
    int _id = 0;
    std::deque<Datagram> _underWay;
    int _sentPoses = 0;

    State _state = State::Away;
    // When he does something else.
    double _until = 0;
    double _nextCall = 0;
    std::optional<double> _now;
    Pose _pose;
    Point _goal;
    // Whom he asks for a friendship, or nobody.
    std::string _toAsk;
    // Who has asked him, and when he accepts.
    std::map<std::string, double> _toAccept;
    // The seat that he goes to or sits on, or none.
    const GuestPlace::Seat* _seat = nullptr;
    // Whether he goes to the bar or stands there.
    bool _isThirsty = false;
    // The item that he has asked for; 0 for none.
    int _wish = 0;
    // All things in the world: their items by their entities.
    std::map<std::string, int> _things;
    // What he has in his hand, or empty, and when he has finished it.
    std::string _held;
    double _finished = 0;
    // Upwards, while he jumps.
    float _speed = 0;
    double _lastSample = 0;
    double _lastChange = 0;
    Pose _latestSent;
};

}

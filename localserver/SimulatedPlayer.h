#pragma once

#include "localserver/ClientConnection.h"
#include "localserver/Positions.h"
#include "protocol/profile.pb.h"

#include <functional>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

namespace LocalServer {

// Where simulated players may go, and what they look like.
struct Venue {
    struct Seat {
        // The seat's entity id.
        std::string Id;
        Point Place;
        // Where players stand before they sit down and after they get up.
        Point StandingPoint;
    };

    // Where drinks are served.
    struct Counter {
        // Where drinks are put down, and where guests stand in front of it.
        Point Place;
        std::vector<Point> Front;
        // The item ids of the drinks that guests can order.
        std::vector<int> Drinks;
        // The share of all walks that lead there.
        double Popularity = 0.03;
    };

    // Players walk straight from any of these points to any other, and begin at one of them.
    std::vector<Point> Waypoints;
    // Whether a player can walk straight from one point to another. Without the function, he always can.
    std::function<bool(const Point&, const Point&)> IsClear;
    std::vector<Seat> Seats;
    // None if no drinks are served.
    std::optional<Counter> Bar;
    // Whether players leave now and then, and come back.
    bool DoPlayersLeave = true;
    // The outfits that players choose from, each with the ids of its items.
    std::vector<std::vector<int>> Outfits = {{}};
};

// Another player, who plays by himself over a connection of his own: he logs in, walks about, jumps, sits,
// gets up, orders a drink and takes it along once it is on the bar, leaves and comes back. He accepts all
// friendship requests. He sends his pose as the game does; some of his datagrams are late, doubled or lost.
class SimulatedPlayer {
public:
    // A position, and the turn about the vertical axis in degrees.
    struct Pose {
        Point Place;
        float Yaw = 0;
    };

    // Makes his next login lead to the server where his hosts are. Returns whether he must reconnect to get
    // there.
    using FollowHosts = std::function<bool()>;

    // The seed determines his name and his behaviour. The place must outlive him. Without a token he logs in
    // by his user id; without the function he stays on one server.
    SimulatedPlayer(int tcpPort, int udpPort, const Venue& place, unsigned seed, std::string token = {},
        FollowHosts followHosts = {});

    // Plays on until this time, in seconds. The time must not decrease.
    void Update(double now);

    static std::string UserIdOf(unsigned seed);
    static std::string NicknameOf(unsigned seed);

    // Makes him order a drink as soon as he can go to the bar. If he is waiting there already, he keeps his
    // wish and waits longer.
    void SendToBar();

    // Sends a friendship request as soon as he is in the world himself.
    void RequestFriendship(std::string userId) { _friendToRequest = std::move(userId); }

    const std::string& UserId() const { return _userId; }

    // Whether others can see him.
    bool IsInWorld() const { return _state >= State::Walking; }

    bool IsSeated() const { return _state == State::Seated; }

    const Pose& CurrentPose() const { return _pose; }

    // How many datagrams with his pose have been sent.
    int SentPoses() const { return _sentPoses; }

private:
    enum class State { Away, Connecting, LoggingIn, Walking, Resting, Seated, Waiting };

    struct Thing {
        int Item = 0;
        // Where it lies. None if somebody holds it.
        std::optional<Point> Place;
    };

    struct Datagram {
        double Due;
        std::string Body;
    };

    // --- Coming and going ---

    void Connect();
    void Disconnect();
    void LogIn();
    void Receive();
    void HandleEvent(std::string_view key, std::string_view payload);
    com::quenlow::zimbary::serialization::protobuf::Dna MakeDna();

    template <class Message>
    void SendToRoom(std::string_view key, const Message& message) const {
        _connection->Send(Wire::RoomEvent(key, message.SerializeAsString()));
    }

    // --- What he does ---

    void Step(double now);
    void Walk(float seconds);
    void ChooseGoal(double now);
    void SendFriendRequests(double now);
    void RequestSeat(const std::string& seat, bool isTaken) const;

    // --- His drink ---

    // The id of his hand's slot.
    std::string HandSlot() const;
    // Turns to the bar and requests a drink.
    void OrderDrink(double now);
    // Remembers where a thing lies, or that somebody holds it.
    void SetPlace(const std::string& entity, std::optional<Point> place);
    // Takes the requested drink as soon as one is on the bar, or gives up after a while.
    void WaitForDrink(double now);
    void StartDrinking(const std::string& thing);
    // 0 ends the wish.
    void SendWish(int item);
    void ThrowAway();

    // --- His pose ---

    void SendPose(double now);
    void SendDueDatagrams(double now);

    double RandomBetween(double from, double to) { return std::uniform_real_distribution(from, to)(_random); }

    bool Chance(double part) { return RandomBetween(0, 1) < part; }

    template <class T>
    const T& PickAny(const std::vector<T>& list) {
        return list[static_cast<std::size_t>(RandomBetween(0, static_cast<double>(list.size()))) %
                    list.size()];
    }

    const int _tcpPort;
    const int _udpPort;
    const Venue& _place;
    const unsigned _seed;
    std::mt19937 _random;
    const std::string _userId;
    const std::string _token;
    const FollowHosts _followHosts;
    const std::string _nickname;
    const std::vector<int> _look;

    // None while he is away.
    std::optional<ClientConnection> _connection;
    std::vector<Datagram> _datagramQueue;
    int _sentPoses = 0;

    State _state = State::Away;
    // When his current state ends.
    double _until = 0;
    double _nextFollowing = 0;
    std::optional<double> _now;
    Pose _pose;
    Point _goal;
    // The user id to which he will send a friendship request, or empty.
    std::string _friendToRequest;
    // The users who have sent him friendship requests, and when he accepts them.
    std::map<std::string, double> _friendsToAccept;
    // The seat that he walks to or sits on, or null.
    const Venue::Seat* _seat = nullptr;
    // Whether he is to go to the bar at the next opportunity.
    bool _isSentToBar = false;
    // Whether he is on his way to the bar.
    bool _isThirsty = false;
    // The item that he has requested, or 0.
    int _wish = 0;
    // When he looks at the bar again while he waits.
    double _nextLook = 0;
    // All things in the world, by entity id.
    std::map<std::string, Thing> _things;
    // The entity id of what he holds, or empty.
    std::string _held;
    // When he will throw away what he holds.
    double _finished = 0;
    // His vertical speed while he jumps.
    float _speed = 0;
    double _lastPose = 0;
    double _lastChange = 0;
    Pose _latestSent;
};

}

#pragma once

#include "engine/core/Runtime.h"
#include "localserver/Backend.h"
#include "localserver/BarVisits.h"

// Brings simulated players to the local game server. They come one after the other as soon as the player is
// in the world, and move about by themselves. While the player works at the café, one after the other comes
// for a drink. One more player is on another square; after a while he asks the player for friendship. When
// the player visits him there, others come, too.
class Crowd {
public:
    explicit Crowd(LocalServer::Backend& backend)
        : _backend(backend) {}

    void Invite(int count) { _invited = count; }

private:
    // In seconds.
    static constexpr double ArrivalInterval = 0.4;
    static constexpr double FriendRequestDelay = 30;

    void Update();
    void FindPlaces();
    // Brings others to the square on which the player is, and sends them to the bar while he works there.
    void KeepCompany(const std::string& player, bool isAtWork, double now);

    LocalServer::Backend& _backend;
    int _invited = 0;
    LocalServer::Venue _place;
    LocalServer::Venue _otherSquare;
    std::vector<std::unique_ptr<LocalServer::SimulatedPlayer>> _others;
    // The players on the other square. The first of them is the one who asks for friendship.
    std::vector<std::unique_ptr<LocalServer::SimulatedPlayer>> _strangers;
    double _lastArrival = 0;
    LocalServer::BarVisits _barVisits;
    // Clock::RealTime() when the player came into the world.
    std::optional<double> _start;
    const Engine::PhaseWork _updating{Engine::Phase::Early, [this] { Update(); }};
};

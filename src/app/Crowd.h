#pragma once

#include "engine/core/Runtime.h"
#include "localserver/Backend.h"

// The others whom the local game server brings in. They find their ways by themselves, wherever the player
// is, and come one after the other as soon as he stands there. One more is on another square; after a while he
// asks the player for his friendship.
class Crowd {
public:
    explicit Crowd(LocalServer::Backend& backend)
        : _backend(backend) {}

    void Invite(int count) { _invited = count; }

private:
    // In seconds.
    static constexpr double BetweenTwo = 0.4;
    static constexpr double UntilSomebodyAsks = 30;

    void Update();
    void LookAround();

    LocalServer::Backend& _backend;
    int _invited = 0;
    LocalServer::GuestPlace _place;
    LocalServer::GuestPlace _otherSquare;
    std::vector<std::unique_ptr<LocalServer::Guest>> _guests;
    std::unique_ptr<LocalServer::Guest> _stranger;
    double _lastArrival = 0;
    // When the player came, if he has.
    std::optional<double> _start;
    const Engine::PhaseWork _updating{Engine::Phase::Early, [this] { Update(); }};
};

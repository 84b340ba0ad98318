#pragma once

#include "engine/core/Runtime.h"
#include "localserver/Backend.h"

// The others whom the local game server brings in. They find their ways by themselves, wherever the player
// is, and come one after the other as soon as he stands there.
class Crowd {
public:
    explicit Crowd(const LocalServer::Backend& backend)
        : _backend(backend) {}

    void Invite(int count) { _invited = count; }

private:
    // In seconds.
    static constexpr double BetweenTwo = 0.4;

    void Update();
    void LookAround();

    const LocalServer::Backend& _backend;
    int _invited = 0;
    LocalServer::GuestPlace _place;
    std::vector<std::unique_ptr<LocalServer::Guest>> _guests;
    double _lastArrival = 0;
    const Engine::PhaseWork _updating{Engine::Phase::Early, [this] { Update(); }};
};

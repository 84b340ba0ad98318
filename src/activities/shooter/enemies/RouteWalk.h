#pragma once

#include "activities/shooter/enemies/Route.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// The walk of a zombie along its route. It follows the server's clock, so that all clients show the zombie in
// the same place.
class RouteWalk {
public:
    bool HasRoute() const { return static_cast<bool>(_route); }

    // The zombie leaves the route's first waypoint at startTime. Both times are in milliseconds by the
    // server's clock; serverTime is the present one.
    void SetRoute(Engine::Handle<Route> route, std::int64_t startTime, std::int64_t serverTime);

    // The present position of a zombie that walks this many units a second.
    Engine::Vector3 Position(float speed) const;

private:
    Engine::Handle<Route> _route;
    std::int64_t _startTime = 0;
    // The server's time when the route was set, and Clock::RealTime() at that moment.
    std::int64_t _serverTime = 0;
    double _initialRealtime = 0;
};

}

/*
 * Estimates the server's present time from the local time passed since SetRoute, and lets the
 * route turn it into a position.
 */
#include "activities/shooter/enemies/RouteWalk.h"

#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using namespace Engine;

void RouteWalk::SetRoute(Handle<Route> route, std::int64_t startTime, std::int64_t serverTime) {
    _route = std::move(route);
    _startTime = startTime;
    _serverTime = serverTime;
    _initialRealtime = Clock::RealTime();
}

Vector3 RouteWalk::Position(float speed) const {
    // RealTime counts seconds, so 1.5 of them add 1500 milliseconds to the server's time.
    const auto passed = static_cast<std::int64_t>((Clock::RealTime() - _initialRealtime) * 1000);
    return _route->GetPosition(speed, _serverTime + passed, _startTime);
}

}

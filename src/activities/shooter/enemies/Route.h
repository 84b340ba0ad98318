#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// The closed route of a wandering zombie: through all waypoints in order, and back to the first.
class Route final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Transform>> _waypoints;

    float Length() const;

    // The position at currentTime of a zombie that leaves the first waypoint at coordinateTimestamp. Times
    // are in milliseconds, the speed is in units per second. Before the start, the zombie is at the first
    // waypoint.
    Engine::Vector3 GetPosition(
        float speed, std::int64_t currentTime, std::int64_t coordinateTimestamp) const;

private:
    // The index wraps around.
    Engine::Vector3 Waypoint(std::size_t index) const;
};

// All routes of a zone.
class RouteManager final : public Engine::Component {
public:
    std::vector<Engine::Handle<Route>> _routes;

    // The index wraps around in both directions. Throws InvalidOperationError if there are no routes.
    const Engine::Handle<Route>& GetRoute(int index) const;
};

}

#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// A closed way that a zombie wanders: through all waypoints in order, and back to the first.
class Route final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Transform>> _waypoints;

    float Length() const;

    // Where somebody is by now who began at the first waypoint at the start time and goes so many units a
    // second; both times are in milliseconds. Before the start he stands at the first waypoint.
    Engine::Vector3 GetPosition(
        float speed, std::int64_t currentTime, std::int64_t coordinateTimestamp) const;

private:
    // After the last comes the first again.
    Engine::Vector3 Waypoint(std::size_t index) const;
};

// All ways of a zone.
class RouteManager final : public Engine::Component {
public:
    std::vector<Engine::Handle<Route>> _routes;

    // Any number names one: after the last comes the first again. Throws InvalidOperationError if there are
    // none.
    const Engine::Handle<Route>& GetRoute(int index) const;
};

}

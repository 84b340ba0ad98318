/*
 * Turns elapsed time into a place on a closed loop of waypoints. No progress is stored, so the
 * same times and speed give the same place on the same route.
 */
#include "activities/shooter/enemies/Route.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

using namespace Engine;

float Route::Length() const {
    float length = 0;
    // The last pass measures the way back to the first waypoint, as Waypoint wraps the index.
    for (std::size_t i = 0; i < _waypoints.size(); ++i)
        length += Distance(Waypoint(i), Waypoint(i + 1));
    return length;
}

Vector3 Route::GetPosition(float speed, std::int64_t currentTime, std::int64_t coordinateTimestamp) const {
    // On a lap of 10 units, 60 seconds at speed 0.2 make 12 units, so 2 remain in the second lap.
    const double seconds = static_cast<double>(currentTime - coordinateTimestamp) / 1000;
    // Distance within the current lap.
    auto distance =
        static_cast<float>(std::fmod(std::max(seconds, 0.0) * static_cast<double>(speed), Length()));
    for (std::size_t i = 0; i < _waypoints.size(); ++i) {
        const float segment = Distance(Waypoint(i), Waypoint(i + 1));
        if (distance < segment)
            return Lerp(Waypoint(i), Waypoint(i + 1), distance / segment);
        distance -= segment;
    }
    // Reached when rounding leaves a rest beyond the last segment, or when the lap has no length:
    // fmod then gives NaN, which is less than nothing.
    return Waypoint(0);
}

Vector3 Route::Waypoint(std::size_t index) const {
    // The max avoids a remainder by zero, so that an empty route fails in at() with an exception.
    return _waypoints.at(index % std::max<std::size_t>(_waypoints.size(), 1))->Position();
}

const Handle<Route>& RouteManager::GetRoute(int index) const {
    const int count = static_cast<int>(_routes.size());
    if (count == 0)
        throw InvalidOperationError("There is no route.");
    // With 3 routes, index -1 leaves a remainder of -1, and adding 3 makes it 2, the last route.
    return _routes[static_cast<std::size_t>((index % count + count) % count)];
}

}

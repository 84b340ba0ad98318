#include "player/cameras/CameraWalls.h"

#include "physics/Physics.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    // What the view needs around it so that it doesn't cut into a wall.
    constexpr float Room = 0.2f;
    constexpr float UnitsPerSecond = 5;
    const float length = Distance(position, target);
    if (length <= Room)
        return position;
    const Vector3 way = (position - target) / length;
    const auto wall = Physics::SphereCast({target, way}, Room, length, {.Layers = _layers});
    const float free = wall ? wall->Distance : length;
    _distance = std::min(free, _distance + UnitsPerSecond * seconds);
    return target + way * _distance;
}

}

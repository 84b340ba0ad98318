#include "player/cameras/CameraWalls.h"

#include "engine/graphics/Camera.h"
#include "physics/Physics.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    // The space that the view needs around the camera, so that it doesn't cut into walls.
    constexpr float Clearance = 0.26f;
    constexpr float TooClose = 0.75f;
    constexpr float UnitsPerSecond = 5;
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    const Vector3 direction = (position - target) / length;
    const auto wall = Physics::SphereCast(
        {target, direction}, Clearance, length, {.Layers = _layers, .Triggers = Triggers::Included});
    const float free = wall ? wall->Distance : length;
    _distance = std::min(free, _distance + UnitsPerSecond * seconds);
    ShowBody(_distance > TooClose);
    return _distance < length ? target + direction * _distance : position;
}

void CameraWalls::ShowBody(bool isShown) const {
    const Handle<Camera> camera = Camera::Main();
    if (!camera)
        return;
    const unsigned others = camera->Layers().Bits & ~_body.Bits;
    camera->SetLayers({isShown ? others | _body.Bits : others});
}

}

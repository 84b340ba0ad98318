#include "player/cameras/CameraWalls.h"

#include "engine/cameras/VirtualCamera.h"
#include "engine/graphics/Camera.h"
#include "physics/Physics.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    // The space that the view needs around the camera, so that it doesn't cut into walls.
    constexpr float Clearance = 0.26f;
    // The same for walls that the player leans on: a cast doesn't hit what it touches from the beginning.
    constexpr float SmallClearance = 0.1f;
    constexpr float TooClose = 0.75f;
    constexpr float UnitsPerSecond = 5;
    // The space behind the player that stays visible, whatever is in it.
    constexpr float BehindPlayer = 0.3f;
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    const Ray way{target, (position - target) / length};
    const CastFilter filter{.Layers = _layers, .Triggers = Triggers::Included};
    auto wall = Physics::SphereCast(way, Clearance, length, filter);
    if (const auto near = Physics::SphereCast(way, SmallClearance, wall ? wall->Distance : length, filter)) {
        wall = near;
        wall->Distance = std::max(wall->Distance + SmallClearance - Clearance, 0.0f);
    }
    _free = std::min(wall ? wall->Distance : length, _free + UnitsPerSecond * seconds);
    const float distance = std::min(std::max(_free, _nearest), length);
    ShowBody(distance > TooClose);

    // How far the camera has gone into the wall. The near clip distance grows steadily with it, so that
    // nothing vanishes at once.
    constexpr float Growth = 3;
    const float depth = distance - _free;
    LookThrough(std::min(Growth * depth, distance - BehindPlayer),
        wall && depth > 0 ? wall->Collider->GetInParents<Shell>() : nullptr);
    return _free < length ? way.Origin + way.Direction * distance : position;
}

void CameraWalls::LookThrough(float distance, const Handle<Shell>& shell) {
    if (const auto camera = Get<VirtualCamera>()) {
        float& nearClip = camera->_lens.NearClip;
        if (!_nearClip)
            _nearClip = nearClip;
        nearClip = std::max(*_nearClip, distance);
    }
    if (shell == _shell)
        return;
    if (_shell)
        _shell->HideFrom(nullptr);
    _shell = shell;
    if (_shell)
        _shell->HideFrom(Camera::Main());
}

void CameraWalls::ShowBody(bool isShown) const {
    const Handle<Camera> camera = Camera::Main();
    if (!camera)
        return;
    const unsigned others = camera->Layers().Bits & ~_body.Bits;
    camera->SetLayers({isShown ? others | _body.Bits : others});
}

void CameraWalls::OnDisabled() {
    ShowBody(true);
    LookThrough(0, nullptr);
}

}

#include "player/cameras/CameraWalls.h"

#include "engine/cameras/VirtualCamera.h"
#include "engine/graphics/Camera.h"
#include "physics/Physics.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

namespace {

// The space that the view needs around the camera, so that it doesn't cut into walls.
constexpr float Clearance = 0.26f;
// The radius of a second cast, for walls that the player leans on: a cast misses a collider that it starts
// in.
constexpr float SmallClearance = 0.1f;
// The space behind the player that stays visible, whatever is in it.
constexpr float BehindPlayer = 0.3f;

// Finds what the player's head is in, like the leaves of a tree, if much of it lies towards the camera.
std::optional<RaycastHit> FindSurrounding(const Ray& way, float length, CastFilter filter) {
    std::array<Handle<Collider>, 4> touched;
    if (Physics::OverlapSphere(way.Origin, SmallClearance, touched, filter) == 0)
        return {};
    filter.Accepts = [&](const Collider& collider) {
        return std::ranges::find(touched, &collider, &Handle<Collider>::Get) != touched.end();
    };
    const Ray back{way.Origin + way.Direction * length, -way.Direction};
    auto hit = Physics::SphereCast(back, SmallClearance, std::max(length - 2 * BehindPlayer, 0.0f), filter);
    if (hit)
        hit->Distance = 0;
    return hit;
}

}

std::optional<RaycastHit> CameraWalls::FindWall(const Ray& way, float length) const {
    const CastFilter filter{.Layers = _layers, .Triggers = Triggers::Included};
    // Only a camera that keeps its distance can look through what surrounds the player.
    if (const auto surrounding = _nearest > 0 ? FindSurrounding(way, length, filter) : std::nullopt)
        return surrounding;
    const auto wall = Physics::SphereCast(way, Clearance, length, filter);
    auto near = Physics::SphereCast(way, SmallClearance, wall ? wall->Distance : length, filter);
    if (!near)
        return wall;
    near->Distance = std::max(near->Distance + SmallClearance - Clearance, 0.0f);
    return near;
}

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    constexpr float TooClose = 0.75f;
    constexpr float UnitsPerSecond = 5;
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    const Ray way{target, (position - target) / length};
    const std::optional<RaycastHit> wall = FindWall(way, length);
    _free = std::min(wall ? wall->Distance : length, _free + UnitsPerSecond * seconds);
    const float distance = std::min(std::max(_free, _nearest), length);
    ShowBody(distance > TooClose);

    // The near clip distance is this multiple of the camera's depth in the wall. It grows steadily, so that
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

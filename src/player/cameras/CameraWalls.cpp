#include "player/cameras/CameraWalls.h"

#include "engine/cameras/VirtualCamera.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "physics/Physics.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

namespace {

// The space that the view needs around the camera, so that it doesn't cut into walls.
constexpr float Clearance = 0.26f;
// The radius of a second cast, for walls that the player leans on: a cast misses a collider that it starts
// in.
constexpr float SmallClearance = 0.1f;
// Other figures that are nearer to the camera than this aren't drawn.
constexpr float ClosestFigure = 1.1f;

// Finds what the player's head is in, like the leaves of a tree, if much of it lies towards the camera.
std::optional<RaycastHit> FindSurrounding(
    const Ray& way, float length, float behindTarget, CastFilter filter) {
    std::array<Handle<Collider>, 4> touched;
    if (Physics::OverlapSphere(way.Origin, SmallClearance, touched, filter) == 0)
        return {};
    filter.Accepts = [&](const Collider& collider) {
        return std::ranges::find(touched, &collider, &Handle<Collider>::Get) != touched.end();
    };
    const Ray back{way.Origin + way.Direction * length, -way.Direction};
    auto hit = Physics::SphereCast(back, SmallClearance, std::max(length - 2 * behindTarget, 0.0f), filter);
    if (hit)
        hit->Distance = 0;
    return hit;
}

}

std::optional<RaycastHit> CameraWalls::FindWall(const Ray& way, float length) const {
    const CastFilter filter{.Layers = _layers, .Triggers = Triggers::Included};
    // Only a camera that keeps its distance can look through what surrounds the player.
    if (const auto surrounding =
            _nearest > 0 ? FindSurrounding(way, length, _behindTarget, filter) : std::nullopt)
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
    const float ignored = std::min(_ignored, length);
    const Ray open{way.At(ignored), way.Direction};
    const std::optional<RaycastHit> wall = FindWall(open, length - ignored);
    _free = std::min(wall ? ignored + wall->Distance : length, _free + UnitsPerSecond * seconds);
    const float distance = std::min(std::max(_free, _nearest), length);
    const Vector3 place = _free < length ? way.Origin + way.Direction * distance : position;
    // The camera still moves in the frame in which another one replaces it.
    if (!IsOn())
        return place;
    ShowBody(distance > TooClose);
    LeaveOutFigures(ClosestFigure);
    ShowScenery();
    Handle<Shell> shell;
    if (distance > _free) {
        // The cut grows steadily, so that nothing vanishes at once.
        constexpr float Growth = 3;
        const float cut = std::min(Growth * (distance - _free), distance - _behindTarget);
        shell = LookThrough(open, distance - ignored, cut);
    }
    Hide(shell);
    LeaveOutNearThings({place, -way.Direction}, distance);
    return place;
}

Handle<Shell> CameraWalls::LookThrough(const Ray& way, float length, float cut) const {
    const Handle<Camera> camera = Camera::Main();
    if (!camera)
        return nullptr;
    Handle<Shell> shell;
    auto& view = camera->Node().Ensure<ClearView>();
    const auto leaveOut = [&](const Collider& collider) {
        const auto thing = collider.GetInParents<StandingThing>();
        if (thing)
            view.AddGap(thing->Place());
        const auto rooms = collider.GetInParents<Shell>();
        if (!shell)
            shell = rooms;
        // In a room, what stands at the wall may also be in the way.
        if (!thing || rooms)
            view._sceneryStart = std::max(view._sceneryStart, cut);
    };
    const CastFilter filter{.Layers = _layers, .Triggers = Triggers::Included};
    // A cast misses the colliders that it starts in, a wide one also those that are close beside the player.
    std::array<Handle<Collider>, 8> around;
    const int countAround = Physics::OverlapSphere(way.Origin, SmallClearance, around, filter);
    for (const Handle<Collider>& collider : std::span(around).first(static_cast<std::size_t>(countAround)))
        leaveOut(*collider);
    for (const float radius : {SmallClearance, Clearance}) {
        std::array<RaycastHit, 8> onWay;
        const int countOnWay = Physics::SphereCast(way, radius, onWay, length, filter);
        for (const RaycastHit& hit : std::span(onWay).first(static_cast<std::size_t>(countOnWay)))
            leaveOut(*hit.Collider);
    }
    return shell;
}

void CameraWalls::LeaveOutNearThings(const Ray& view, float length) const {
    constexpr float Width = 0.9f;
    const Handle<Camera> camera = Camera::Main();
    if (!camera)
        return;
    auto& clearView = camera->Node().Ensure<ClearView>();
    const CastFilter things{.Layers = _posts, .Triggers = Triggers::Included};
    const auto leaveOut = [&](const Collider& collider) {
        clearView.AddGap(collider.GetInParents<StandingThing>()->Place());
    };
    std::array<Handle<Collider>, 8> around;
    const int countAround = Physics::OverlapSphere(view.Origin, Width, around, things);
    for (const Handle<Collider>& collider : std::span(around).first(static_cast<std::size_t>(countAround)))
        leaveOut(*collider);
    std::array<RaycastHit, 8> ahead;
    const int countAhead =
        Physics::SphereCast(view, Width, ahead, std::max(clearView._sceneryStart, length / 5), things);
    for (const RaycastHit& hit : std::span(ahead).first(static_cast<std::size_t>(countAhead)))
        leaveOut(*hit.Collider);
}

void CameraWalls::ShowScenery() const {
    if (const auto camera = Camera::Main()) {
        if (const auto view = camera->Get<ClearView>()) {
            view->_gaps.clear();
            view->_sceneryStart = 0;
        }
    }
}

void CameraWalls::Hide(const Handle<Shell>& shell) {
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

void CameraWalls::LeaveOutFigures(float closest) const {
    if (const auto camera = Camera::Main()) {
        auto& view = camera->Node().Ensure<ClearView>();
        view._closest = closest;
        view._ownBody = _body;
        // A driver doesn't shine through his own vehicle.
        view._showsHiddenBody = _ignored == 0;
    }
}

void CameraWalls::OnDisabled() {
    ShowBody(true);
    LeaveOutFigures(0);
    ShowScenery();
    Hide(nullptr);
}

}

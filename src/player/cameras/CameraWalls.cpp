#include "player/cameras/CameraWalls.h"

#include "engine/cameras/VirtualCamera.h"
#include "engine/graphics/Camera.h"
#include "physics/Physics.h"
#include "physics/Rigidbody.h"
#include "physics/ShapeCollider.h"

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

// Finds what the player's head is in, like eaves, if much of it lies towards the camera.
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

// Calls a function with each collider that a ball touches on a part of the way.
template <class F>
void Visit(const Ray& way, float from, float to, float radius, LayerMask layers, const F& visit) {
    const float start = std::min(from, to);
    const Ray rest{way.At(start), way.Direction};
    const CastFilter filter{.Layers = layers, .Triggers = Triggers::Included};
    // A cast misses the colliders that it starts in.
    std::array<Handle<Collider>, 16> around;
    const int countAround = Physics::OverlapSphere(rest.Origin, radius, around, filter);
    for (const Handle<Collider>& collider : std::span(around).first(static_cast<std::size_t>(countAround)))
        visit(*collider);
    std::array<RaycastHit, 8> onWay;
    const int countOnWay = Physics::SphereCast(rest, radius, onWay, to - start, filter);
    for (const RaycastHit& hit : std::span(onWay).first(static_cast<std::size_t>(countOnWay)))
        visit(*hit.Collider);
}

Bounds BoundsOf(const Collider& collider) {
    // Queries find only colliders with a shape.
    return static_cast<const ShapeCollider&>(collider).Bounds();
}

// The thing that a collider belongs to, if the camera leaves it out rather than coming closer. It doesn't do
// that with houses, nor with what stands in rooms.
Handle<StandingThing> ThingOf(const Collider& collider) {
    const auto thing = collider.GetInParents<StandingThing>();
    return thing && !thing->_isHouse && !collider.GetInParents<Shell>() ? thing : nullptr;
}

// How far a camera has to swing around its target, in degrees, to get out of a wall that runs along the view.
// If the wall is too steep for that, the camera looks through it, and swings only so far that it doesn't see
// the outside beside the room. `way` leads to the camera.
float SwingAtWall(const RaycastHit& wall, const Ray& way, float distance, const CastFilter& walls) {
    constexpr float Horizontal = 0.5f;
    // Angles between the view and the wall, in degrees.
    constexpr float Steep = 50;
    constexpr float TooSteep = 75;
    const Vector3 normal = wall.Normal * Vector3(1, 0, 1);
    const Vector3 back = way.Direction * Vector3(1, 0, 1);
    if (Length(normal) < Horizontal || Length(back) < Horizontal)
        return 0;
    const float slope = -Dot(back, normal) / (Length(back) * Length(normal));
    if (slope <= 0)
        return 0;
    const float angle = std::asin(std::min(slope, 1.0f)) * RadiansToDegrees;
    const float freeAngle = std::asin(std::min(slope * wall.Distance / distance, 1.0f)) * RadiansToDegrees;
    const float side = Cross(back, normal).y > 0 ? 1.0f : -1.0f;
    const float steepness = glm::smoothstep(Steep, TooSteep, angle);
    // At the wall, the view is about as wide to each side as the camera is far behind it.
    const float width = (distance - wall.Distance + Clearance) * steepness;
    float aside = 0;
    for (const float turn : {-90.0f, 90.0f}) {
        const Ray across{way.Origin, AngleAxis(turn, Axis::Up) * Normalized(back)};
        const auto sideWall = Physics::SphereCast(across, SmallClearance, width, walls);
        if (sideWall)
            aside -= turn / 90 * std::atan((width - sideWall->Distance) / distance) * RadiansToDegrees;
    }
    return side * (angle - freeAngle) * (1 - steepness) + aside;
}

}

void CameraWalls::Damped::Approach(float goal, float time, float seconds) {
    const float offset = Value - goal;
    const float change = (Speed + offset / time) * seconds;
    const float rest = std::exp(-seconds / time);
    Speed = (Speed - change / time) * rest;
    Value = goal + (offset + change) * rest;
}

std::optional<RaycastHit> CameraWalls::FindWall(const Ray& way, float length) const {
    const float ignored = std::min(_ignored, length);
    const Ray open{way.At(ignored), way.Direction};
    const CastFilter filter{.Layers = _layers,
        .Triggers = Triggers::Included,
        .Accepts = [](const Collider& collider) { return !ThingOf(collider); }};
    // Only a camera that keeps its distance can look through what surrounds the player.
    std::optional<RaycastHit> wall;
    if (_nearest > 0)
        wall = FindSurrounding(open, length - ignored, _behindTarget, filter);
    if (!wall) {
        wall = Physics::SphereCast(open, Clearance, length - ignored, filter);
        auto near =
            Physics::SphereCast(open, SmallClearance, wall ? wall->Distance : length - ignored, filter);
        if (near) {
            near->Distance = std::max(near->Distance + SmallClearance - Clearance, 0.0f);
            wall = near;
        }
    }
    if (wall)
        wall->Distance += ignored;
    return wall;
}

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    constexpr float TimeToComeCloser = 0.05f;
    constexpr float TimeToGoBack = 0.3f;
    constexpr float TimeToSwing = 0.13f;
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    Ray way{target, (position - target) / length};
    const std::optional<RaycastHit> wall = FindWall(way, length);
    const float goal = wall ? std::min(std::max(wall->Distance, _nearest), length) : length;
    _distance.Value = std::min(_distance.Value, length);
    _distance.Approach(goal, goal < _distance.Value ? TimeToComeCloser : TimeToGoBack, seconds);
    if (_mostSwing > 0)
        _swing.Approach(FindSwing(way, goal), TimeToSwing, seconds);
    way.Direction = AngleAxis(_swing.Value, Axis::Up) * way.Direction;
    // The camera still moves in the frame in which another one replaces it.
    const Handle<Camera> camera = Camera::Main();
    if (IsOn() && camera)
        ClearWay(*camera, way, goal, seconds);
    return way.At(_distance.Value);
}

float CameraWalls::FindSwing(Ray way, float distance) const {
    const CastFilter walls{.Layers = _layers, .Triggers = Triggers::Included};
    float swing = 0;
    // In a corner, there are two walls.
    for (int i = 0; i < 2; ++i) {
        const std::optional<RaycastHit> wall = FindWall(way, distance);
        if (!wall)
            break;
        const float more = SwingAtWall(*wall, way, distance, walls);
        swing += more;
        way.Direction = AngleAxis(more, Axis::Up) * way.Direction;
    }
    return std::clamp(swing, -_mostSwing, _mostSwing);
}

void CameraWalls::ClearWay(Camera& camera, const Ray& way, float goal, float seconds) {
    constexpr float TooClose = 0.75f;
    ShowBody(camera, _distance.Value > TooClose);
    auto& view = camera.Node().Ensure<ClearView>();
    view._closest = ClosestFigure;
    view._ownBody = _body;
    // Whoever rides in a vehicle doesn't shine through it.
    view._showsHiddenBody = !GetInParents<Rigidbody>();
    view._sceneryStart = 0;
    _things.clear();
    // A camera that only touches a wall doesn't look through it.
    constexpr float Leeway = 0.1f;
    if (const std::optional<RaycastHit> wall = FindWall(way, goal - Leeway)) {
        // The cut grows steadily, so that nothing vanishes at once.
        constexpr float Growth = 3;
        const float cut = _distance.Value - goal + Growth * (goal - Leeway - wall->Distance);
        LookThrough(way, std::min(cut, _distance.Value - _behindTarget), view);
    } else {
        Hide(nullptr);
    }
    FindThingsInTheWay(way);
    FindThingsAround(way, view);
    view.LeaveOut(_things, seconds);
}

void CameraWalls::LookThrough(const Ray& way, float cut, ClearView& view) {
    Handle<Shell> shell;
    const auto leaveOut = [&](const Collider& collider) {
        const auto thing = collider.GetInParents<StandingThing>();
        if (thing)
            _things.push_back(thing->Place());
        const auto rooms = collider.GetInParents<Shell>();
        if (!shell)
            shell = rooms;
        // In a room, what stands at the wall may also be in the way.
        if (!thing || rooms)
            view._sceneryStart = cut;
    };
    for (const float radius : {SmallClearance, Clearance})
        Visit(way, _ignored, _distance.Value, radius, _layers, leaveOut);
    Hide(shell);
}

void CameraWalls::FindThingsInTheWay(const Ray& way) {
    const Vector3 camera = way.At(_distance.Value);
    const LayerMask layers{_layers.Bits | _leaves.Bits};
    Visit(way, _ignored, _distance.Value, Clearance, layers, [&](const Collider& collider) {
        constexpr float LargestShareOfDistance = 0.2f;
        const auto thing = ThingOf(collider);
        if (!thing)
            return;
        const Bounds bounds = BoundsOf(collider);
        std::array sizes{bounds.Extents.x, bounds.Extents.y, bounds.Extents.z};
        std::ranges::sort(sizes);
        // Neither a long pole nor a thin board is large.
        if (sizes[1] > LargestShareOfDistance * Distance(bounds.Nearest(camera), camera))
            _things.push_back(thing->Place());
    });
}

void CameraWalls::FindThingsAround(const Ray& way, const ClearView& view) {
    constexpr float Width = 0.9f;
    const Ray ahead{way.At(_distance.Value), -way.Direction};
    const auto leaveOut = [&](const Collider& post) {
        _things.push_back(post.GetInParents<StandingThing>()->Place());
    };
    Visit(ahead, 0, std::max(view._sceneryStart, _distance.Value / 5), Width, _posts, leaveOut);
    if (view._sceneryStart == 0)
        return;
    // Also those of which the camera would draw only a part.
    Visit(ahead, 0, 0, 2 * view._sceneryStart, _posts, [&](const Collider& post) {
        const Bounds bounds = BoundsOf(post);
        const float start = Dot(bounds.Center - ahead.Origin, ahead.Direction) -
                            Dot(bounds.Extents, glm::abs(ahead.Direction));
        if (start < view._sceneryStart)
            leaveOut(post);
    });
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

void CameraWalls::ShowBody(Camera& camera, bool isShown) const {
    const unsigned others = camera.Layers().Bits & ~_body.Bits;
    camera.SetLayers({isShown ? others | _body.Bits : others});
}

void CameraWalls::OnDisabled() {
    Hide(nullptr);
    const Handle<Camera> camera = Camera::Main();
    if (!camera)
        return;
    ShowBody(*camera, true);
    if (const auto view = camera->Get<ClearView>())
        view->ShowAll();
}

}

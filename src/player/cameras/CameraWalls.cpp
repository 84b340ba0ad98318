#include "player/cameras/CameraWalls.h"

#include "engine/graphics/Camera.h"
#include "physics/BoxCollider.h"
#include "physics/Rigidbody.h"
#include "physics/ShapeCollider.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

namespace {

// The space that the view needs around the camera, so that it doesn't cut into walls.
constexpr float Clearance = 0.3f;
// The radius of a second cast, for walls that the player leans on: a cast misses a collider that it starts
// in.
constexpr float SmallClearance = 0.1f;
// A camera that has less space looks through the wall.
constexpr float LeastClearance = 0.24f;
// Nothing hides the player that is nearer to him than this.
constexpr float BesidePlayer = 0.5f;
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

// Half the size of what one sees of a box. Neither a long pole nor a thin board is large.
float SizeOf(const Bounds& bounds) {
    std::array sizes{bounds.Extents.x, bounds.Extents.y, bounds.Extents.z};
    std::ranges::sort(sizes);
    return sizes[1];
}

}

void CameraWalls::ApproachDistance(float goal, float time, float seconds) {
    const float offset = _distance - goal;
    const float change = (_speed + offset / time) * seconds;
    const float rest = std::exp(-seconds / time);
    _speed = (_speed - change / time) * rest;
    _distance = goal + (offset + change) * rest;
}

std::optional<Vector3> CameraWalls::PlaceOfThing(const Collider& collider) const {
    if (const auto house = collider.GetInParents<Shell>())
        return house == _house ? std::nullopt : std::optional(house->Place());
    const auto thing = collider.GetInParents<StandingThing>();
    return thing ? std::optional(thing->Place()) : std::nullopt;
}

Handle<Collider> CameraWalls::FindAir(const Vector3& place) const {
    std::array<Handle<Collider>, 1> air;
    const CastFilter filter{.Layers = _rooms,
        .Triggers = Triggers::Included,
        .Accepts = [](const Collider& room) { return static_cast<bool>(room.GetInParents<Shell>()); }};
    Physics::OverlapSphere(place, SmallClearance, air, filter);
    return air[0];
}

CastFilter CameraWalls::Walls(const Ray& way) const {
    // A camera that looks up from below would be behind furniture.
    const bool isLow = _house && way.Direction.y < 0;
    const auto accepts = [this](const Collider& collider) {
        if (_layers.Has(collider.Node().Layer()))
            return !PlaceOfThing(collider);
        return !collider.IsTrigger() && collider.GetInParents<Shell>() == _house &&
               !static_cast<const ShapeCollider&>(collider).Owner();
    };
    return {{isLow ? _layers.Bits | _furniture.Bits : _layers.Bits}, Triggers::Included, accepts};
}

std::optional<RaycastHit> CameraWalls::FindWall(const Ray& way, float length, float clearance) const {
    const float ignored = std::min(_ignored, length);
    const Ray open{way.At(ignored), way.Direction};
    const CastFilter filter = Walls(way);
    // Only a camera that keeps its distance can look through what surrounds the player.
    std::optional<RaycastHit> wall;
    if (_nearest > 0)
        wall = FindSurrounding(open, length - ignored, _behindTarget, filter);
    if (!wall) {
        wall = Physics::SphereCast(open, clearance, length - ignored, filter);
        auto near =
            Physics::SphereCast(open, SmallClearance, wall ? wall->Distance : length - ignored, filter);
        if (near) {
            near->Distance = std::max(near->Distance + SmallClearance - clearance, 0.0f);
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
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    _air = FindAir(target);
    _house = _air ? _air->GetInParents<Shell>() : nullptr;
    const Ray way{target, (position - target) / length};
    const std::optional<RaycastHit> wall = FindWall(way, length, Clearance);
    // Below a ceiling, the camera comes closer rather than looking into the storey above.
    constexpr float NearestAtCeiling = 0.9f;
    constexpr float Upright = 0.7f;
    const float nearest = wall && wall->Normal.y < -Upright ? std::min(_nearest, NearestAtCeiling) : _nearest;
    const float goal = wall ? std::min(std::max(wall->Distance, nearest), length) : length;
    _distance = std::min(_distance, length);
    ApproachDistance(goal, goal < _distance ? TimeToComeCloser : TimeToGoBack, seconds);
    // The camera still moves in the frame in which another one replaces it.
    const Handle<Camera> camera = Camera::Main();
    if (IsOn() && camera)
        ClearWay(*camera, way, goal, seconds);
    return way.At(_distance);
}

void CameraWalls::ClearWay(Camera& camera, const Ray& way, float goal, float seconds) {
    constexpr float TooClose = 0.75f;
    ShowBody(camera, _distance > TooClose);
    auto& view = camera.Node().Ensure<ClearView>();
    view._closest = ClosestFigure;
    view._ownBody = _body;
    // Whoever rides in a vehicle doesn't shine through it.
    view._showsHiddenBody = !GetInParents<Rigidbody>();
    view._sceneryStart = 0;
    _things.clear();
    const std::optional<RaycastHit> wall = FindWall(way, goal, LeastClearance);
    if (wall) {
        // The cut grows steadily, so that nothing vanishes at once.
        constexpr float Growth = 3;
        const float cut = _distance - goal + Growth * (goal - wall->Distance);
        view._sceneryStart = std::min(cut, _distance - _behindTarget);
        FindPartitions(way);
    }
    Hide(wall && _layers.Has(wall->Collider->Node().Layer()) ? _house : nullptr);
    SurroundRooms(view, way, seconds);
    FindThingsInTheWay(way);
    FindThingsAround(way, view);
    view.LeaveOut(_things, seconds);
}

void CameraWalls::FindPartitions(const Ray& way) {
    // Not the walls beside him and beside the camera.
    Visit(way, std::max(_ignored, BesidePlayer), _distance, 0.05f, _layers, [&](const Collider& part) {
        const auto thing = part.GetInParents<StandingThing>();
        // The inner side of an outer wall vanishes by itself.
        if (thing && Distance(thing->Place(), way.Origin) < ClearView::BehindWalls / 2)
            _things.push_back(thing->Place());
    });
}

void CameraWalls::FindThingsInTheWay(const Ray& way) {
    // He is hidden if his head is, or his hips.
    constexpr float Hips = 0.7f;
    // He may walk close along a wall, but a tree makes room for all that he does.
    constexpr float WidthAtWalls = 0.2f;
    constexpr float WidthAtLeaves = 0.6f;
    // He shines through what is smaller than he is, unless it is so near to the camera that it looks large:
    // as a share of the distance.
    constexpr float Small = 0.5f;
    constexpr float SmallShare = 0.35f;
    const Vector3 camera = way.At(_distance);
    const auto leaveOut = [&](const Collider& collider) {
        const std::optional<Vector3> place = PlaceOfThing(collider);
        const Bounds bounds = BoundsOf(collider);
        const float distance = Distance(bounds.Nearest(camera), camera);
        if (place && SizeOf(bounds) > std::min(Small, SmallShare * distance))
            _things.push_back(*place);
    };
    const float start = std::max(_ignored, BesidePlayer);
    for (const float depth : {0.0f, Hips}) {
        const Vector3 body = way.Origin - Axis::Up * depth;
        const Ray sight{body, Normalized(camera - body)};
        Visit(sight, start, _distance, WidthAtWalls, _layers, leaveOut);
        Visit(sight, start, _distance, WidthAtLeaves, _leaves, leaveOut);
    }
}

void CameraWalls::FindThingsAround(const Ray& way, const ClearView& view) {
    constexpr float Width = 0.9f;
    const Ray ahead{way.At(_distance), -way.Direction};
    const auto leaveOut = [&](const Collider& post) {
        _things.push_back(post.GetInParents<StandingThing>()->Place());
    };
    const LayerMask nearby{_posts.Bits | _leaves.Bits};
    Visit(ahead, 0, std::max(view._sceneryStart, _distance / 5), Width, nearby, leaveOut);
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

void CameraWalls::SurroundRooms(ClearView& view, const Ray& way, float seconds) const {
    constexpr float SecondsToFade = 0.2f;
    // While the camera is in the rooms, nothing is beside them.
    const bool isIndoors = _house && (_shell == _house || FindAir(way.At(_distance)));
    view._wall.A = MoveTowards(view._wall.A, isIndoors ? 1.0f : 0.0f, seconds / SecondsToFade);
    if (isIndoors || view._wall.A == 0)
        view._rooms.clear();
    if (!isIndoors)
        return;
    Visit(way, 0, _distance, Clearance, _layers, [&](const Collider& part) {
        const auto wall = part.GetInParents<StandingThing>();
        if (wall && wall->_wallColor)
            view._wall = wall->_wallColor->WithAlpha(view._wall.A);
    });
    for (const auto& room : _air->GetAll<BoxCollider>()) {
        const Bounds bounds = room->Bounds();
        const bool isOnHisStorey = std::abs(bounds.Center.y - way.Origin.y) <= bounds.Extents.y;
        if (isOnHisStorey)
            view._rooms.push_back(room->Transform().WorldMatrix() *
                                  PlacementMatrix(room->Center(), Quaternion(1, 0, 0, 0), room->Size()));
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

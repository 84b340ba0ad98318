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

// Finds the colliders on these layers that are parts of this house, or of any.
CastFilter PartsOf(const Handle<Shell>& house, LayerMask layers) {
    return {layers, Triggers::Included, [house](const Collider& part) {
                const auto whole = part.GetInParents<Shell>();
                return whole && (!house || whole == house);
            }};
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

void CameraWalls::Damped::Approach(float goal, float time, float seconds) {
    const float offset = Value - goal;
    const float change = (Speed + offset / time) * seconds;
    const float rest = std::exp(-seconds / time);
    Speed = (Speed - change / time) * rest;
    Value = goal + (offset + change) * rest;
}

std::optional<Vector3> CameraWalls::PlaceOfThing(const Collider& collider) const {
    // The trees in a house's garden don't belong to the house.
    const auto house = _leaves.Has(collider.Node().Layer()) ? nullptr : collider.GetInParents<Shell>();
    if (house)
        return house == _shelter ? std::nullopt : std::optional(house->Place());
    const auto thing = collider.GetInParents<StandingThing>();
    return thing ? std::optional(thing->Place()) : std::nullopt;
}

Handle<Collider> CameraWalls::FindAir(const Vector3& place) const {
    std::array<Handle<Collider>, 1> air;
    Physics::OverlapSphere(place, SmallClearance, air, PartsOf(nullptr, _rooms));
    return air[0];
}

Handle<Shell> CameraWalls::FindPorch(const Vector3& place) const {
    // Enough for the roof above him and for the deck below his feet.
    constexpr float Reach = 3;
    // Eaves have only an outline for cameras.
    CastFilter parts = PartsOf(nullptr, LayerMask::All());
    parts.Triggers = Triggers::Ignored;
    for (const Vector3& way : {Axis::Up, -Axis::Up}) {
        if (const auto part = Physics::Raycast({place, way}, Reach, parts))
            return part->Collider->GetInParents<Shell>();
    }
    return nullptr;
}

CastFilter CameraWalls::Walls(const Ray& way) const {
    // A camera that looks up from below would be behind furniture.
    const bool isLow = _house && way.Direction.y < 0;
    const auto accepts = [this](const Collider& collider) {
        if (_layers.Has(collider.Node().Layer()))
            return !IsOpenDoor(collider) && !PlaceOfThing(collider);
        return !collider.IsTrigger() && collider.GetInParents<Shell>() == _house &&
               !static_cast<const ShapeCollider&>(collider).Owner();
    };
    return {{isLow ? _layers.Bits | _furniture.Bits : _layers.Bits}, Triggers::Included, accepts};
}

std::optional<RaycastHit> CameraWalls::FindWall(const Ray& way, float length, float clearance) const {
    const float ignored = std::min(_ignored, length);
    const Ray open{way.At(ignored), way.Direction};
    const CastFilter filter = Walls(way);
    auto wall = Physics::SphereCast(open, clearance, length - ignored, filter);
    if (auto near =
            Physics::SphereCast(open, SmallClearance, wall ? wall->Distance : length - ignored, filter)) {
        near->Distance = std::max(near->Distance + SmallClearance - clearance, 0.0f);
        wall = near;
    }
    if (wall)
        wall->Distance += ignored;
    return wall;
}

float CameraWalls::FindEndOfRooms(const Ray& way, float length) const {
    const Vector3 end = way.At(length);
    // Whoever comes home is followed through the door, but the camera doesn't leave the house before him.
    if (!_house || !_isIndoors || FindAir(end))
        return length;
    const auto side = Physics::Raycast({end, -way.Direction}, length, PartsOf(_house, _rooms));
    return side ? length - side->Distance : 0;
}

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    constexpr float TimeToComeCloser = 0.05f;
    constexpr float TimeToGoBack = 0.3f;
    constexpr float TimeToMoveAside = 0.15f;
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    _air = FindAir(target);
    _house = _air ? _air->GetInParents<Shell>() : nullptr;
    _shelter = _house ? _house : FindPorch(target);
    const Ray way = LowerAtCeiling({target, (position - target) / length}, length, seconds);
    const std::optional<RaycastHit> wall = FindWall(way, length, Clearance);
    const float space = std::min(wall ? wall->Distance : length, FindEndOfRooms(way, length));
    const float goal = std::min(std::max(space, _nearest), length);
    _distance.Value = std::min(_distance.Value, length);
    _distance.Approach(goal, goal < _distance.Value ? TimeToComeCloser : TimeToGoBack, seconds);
    _offset.Approach(ChooseOffset(way, goal - space, wall), TimeToMoveAside, seconds);
    _place = way.At(_distance.Value) + Cross(way.Direction, Axis::Up) * _offset.Value;
    // The camera still moves in the frame in which another one replaces it.
    const Handle<Camera> camera = Camera::Main();
    if (IsOn() && camera)
        ClearWay(*camera, way, goal, seconds);
    return _place;
}

Ray CameraWalls::LowerAtCeiling(const Ray& way, float length, float seconds) {
    constexpr float TimeToLower = 0.1f;
    constexpr float Level = 0.7f;
    const float rise = std::min(way.Direction.y, 1.0f);
    // The camera keeps its distance below the roof of a porch.
    const float reach = _house ? std::min(length, _nearest) : length;
    std::optional<RaycastHit> ceiling;
    if (_shelter && rise > 0)
        ceiling = Physics::SphereCast(way, Clearance, reach, PartsOf(_shelter, _layers));
    float lowering = 0;
    if (ceiling && ceiling->Normal.y < -Level)
        lowering = std::asin(rise) - std::asin(rise * ceiling->Distance / reach);
    _lowering.Approach(lowering * RadiansToDegrees, TimeToLower, seconds);
    return {
        way.Origin, AngleAxis(-_lowering.Value, Normalized(Cross(way.Direction, Axis::Up))) * way.Direction};
}

float CameraWalls::ChooseOffset(const Ray& way, float depth, const std::optional<RaycastHit>& wall) const {
    // He stays well within the picture.
    constexpr float Most = 0.8f;
    constexpr float FullDepth = 0.15f;
    if (!_shelter || depth <= 0)
        return 0;
    const Vector3 right = Normalized(Cross(way.Direction, Axis::Up));
    const auto spaceAt = [&](const Vector3& side) {
        constexpr float Enough = 2 * Most;
        const auto wall = Physics::Raycast({way.Origin, side}, Enough, Walls(way));
        return std::min(wall ? wall->Distance : Enough, FindEndOfRooms({way.Origin, side}, Enough));
    };
    const float offset = std::clamp(2 * (spaceAt(right) - spaceAt(-right)), -Most, Most);
    const float share = std::min(depth / FullDepth, 1.0f);
    // In an outer doorway, both sides are free, and the camera would be in the wall beside the door.
    const auto outerWall = wall ? wall->Collider->GetInParents<StandingThing>() : nullptr;
    if (std::abs(offset) == Most || !outerWall || !outerWall->_wallColor)
        return share * offset;
    constexpr float Along = 0.5f;
    const Vector3 inwards = Normalized(outerWall->Place() - wall->Point);
    const float towardsRoom = Dot(way.Direction, inwards);
    if (std::abs(towardsRoom) > Along)
        return share * offset;
    // It moves to the nearer side of that wall, and stays there while both are equally near.
    constexpr float Equal = 0.1f;
    const float side = towardsRoom + std::copysign(Equal, Dot(_place - wall->Point, inwards));
    return share * std::copysign(Most, side * Dot(right, inwards));
}

void CameraWalls::ClearWay(Camera& camera, const Ray& way, float goal, float seconds) {
    auto& view = camera.Node().Ensure<ClearView>();
    view._closest = ClosestFigure;
    view._ownBody = _body;
    // Whoever rides in a vehicle doesn't shine through it.
    view._showsHiddenBody = !GetInParents<Rigidbody>();
    _things.clear();
    const std::optional<RaycastHit> wall = FindWall(way, goal, LeastClearance);
    const bool isInRoom = _house && FindAir(_place);
    const bool isBehindWall = _house && !isInRoom && (wall || _isIndoors);
    _isIndoors = isInRoom || isBehindWall;
    view._cut = FindCut(way, wall, isBehindWall);
    if (_shelter)
        FindPartitions(way.Origin);
    view._openHouse = isBehindWall ? _house : nullptr;
    SurroundRooms(view, way, seconds);
    FindThingsInTheWay(way, view);
    FindThingsAround(way);
    view.LeaveOut(_things, seconds);
}

Plane CameraWalls::FindCut(const Ray& way, const std::optional<RaycastHit>& wall, bool isBehindWall) const {
    const auto cutAt = [&](float distance) { return Plane::Through(way.At(distance), -way.Direction); };
    if (!_shelter)
        return wall ? cutAt(std::max(wall->Distance, _behindTarget)) : ClearView::NoCut;
    const Ray sight{way.Origin, Normalized(_place - way.Origin)};
    const float length = Distance(_place, way.Origin);
    const auto findPart = [&](const auto& accepts) {
        return Physics::Raycast(sight, length, {_layers, Triggers::Included, [&](const Collider& part) {
                                                    return part.GetInParents<Shell>() == _shelter &&
                                                           accepts(part);
                                                }});
    };
    if (!_house) {
        // On a porch, one sees what is before the house, without the back of its shutters. Walls between its
        // rooms, which are seen through an open door, vanish by themselves.
        constexpr float Relief = 0.15f;
        const auto front = findPart([&](const Collider& part) { return !IsOpenDoor(part); });
        return front && !(IsPartition(*front->Collider) && FindAir(front->Point))
                   ? Plane::Through(front->Point + front->Normal * Relief, front->Normal)
                   : ClearView::NoCut;
    }
    // Floors and stairs.
    if (const auto floor = findPart([](const Collider& part) { return !part.GetInParents<StandingThing>(); }))
        return Plane::Through(floor->Point + floor->Normal * 0.02f, floor->Normal);
    if (!isBehindWall)
        return ClearView::NoCut;
    // The air of the rooms begins at the inner side of the wall. He may still be in its doorway.
    const auto side =
        Physics::Raycast({_place, -sight.Direction}, length + BesidePlayer, PartsOf(_house, _rooms));
    return side ? Plane::Through(side->Point, -side->Normal) : ClearView::NoCut;
}

bool CameraWalls::IsPartition(const Collider& part) const {
    // The place of an outer wall is far behind it.
    const auto thing = part.GetInParents<StandingThing>();
    return _shelter && thing && Distance(thing->Place(), _place) < ClearView::BehindWalls / 2;
}

bool CameraWalls::IsOpenDoor(const Collider& part) const {
    return part.IsTrigger() && IsPartition(part);
}

void CameraWalls::FindPartitions(const Vector3& target) {
    const Ray sight{target, Normalized(_place - target)};
    const float length = Distance(_place, target);
    const float beside = std::min(BesidePlayer, length);
    const auto leaveOut = [&](const Collider& part) {
        _things.push_back(part.GetInParents<StandingThing>()->Place());
    };
    // Not the walls beside him and beside the camera.
    constexpr float Width = 0.15f;
    Visit(sight, beside, length, Width, _layers, [&](const Collider& part) {
        if (IsPartition(part))
            leaveOut(part);
    });
    // Of an open door, not even a half covers his head.
    constexpr float WidthOfHead = 0.3f;
    Visit(sight, 0, beside, WidthOfHead, _layers, [&](const Collider& part) {
        if (IsOpenDoor(part))
            leaveOut(part);
    });
}

void CameraWalls::FindThingsInTheWay(const Ray& way, const ClearView& view) {
    // He is hidden if his head is, or his hips.
    constexpr float Hips = 0.7f;
    // He may walk close along a wall, but a tree makes room for all that he does.
    constexpr float WidthAtWalls = 0.2f;
    constexpr float WidthAtLeaves = 0.6f;
    // He shines through what is smaller than he is, unless it is so near to the camera that it looks large:
    // as a share of the distance. A piece of a wall hides him as soon as it is as wide as he is.
    constexpr float Small = 0.5f;
    constexpr float SmallShare = 0.35f;
    constexpr float HalfAsTallAsWalls = 1;
    constexpr float SmallWall = 0.25f;
    const auto leaveOut = [&](const Collider& collider) {
        const std::optional<Vector3> place = PlaceOfThing(collider);
        const Bounds bounds = BoundsOf(collider);
        const float distance = Distance(bounds.Nearest(_place), _place);
        const float small = bounds.Extents.y > HalfAsTallAsWalls ? SmallWall : Small;
        if (place && SizeOf(bounds) > std::min(small, SmallShare * distance))
            _things.push_back(*place);
    };
    const float start = std::max(_ignored, BesidePlayer);
    for (const float depth : {0.0f, Hips}) {
        const Vector3 body = way.Origin - Axis::Up * depth;
        const Ray sight{body, Normalized(_place - body)};
        Visit(sight, start, _distance.Value, WidthAtWalls, _layers, leaveOut);
        Visit(sight, start, _distance.Value, WidthAtLeaves, _leaves, leaveOut);
        // A house doesn't come back only because one sees him through its door.
        Visit(sight, start, _distance.Value, WidthAtWalls, _rooms, [&](const Collider& air) {
            const auto house = air.GetInParents<Shell>();
            if (house && house != _shelter && view.RestOf(house->Place()) < 1)
                _things.push_back(house->Place());
        });
    }
}

void CameraWalls::FindThingsAround(const Ray& way) {
    constexpr float Width = 0.9f;
    const LayerMask nearby{_posts.Bits | _leaves.Bits};
    Visit({_place, -way.Direction}, 0, _distance.Value / 5, Width, nearby,
        [&](const Collider& post) { _things.push_back(post.GetInParents<StandingThing>()->Place()); });
}

void CameraWalls::SurroundRooms(ClearView& view, const Ray& way, float seconds) const {
    constexpr float SecondsToFade = 0.2f;
    const bool isBehindPorch = !_house && _shelter && view._cut != ClearView::NoCut;
    view._wall.A =
        isBehindPorch ? 1 : MoveTowards(view._wall.A, _isIndoors ? 1.0f : 0.0f, seconds / SecondsToFade);
    const bool isShown = _isIndoors || isBehindPorch;
    if (isShown || view._wall.A == 0)
        view._rooms.clear();
    if (!isShown)
        return;
    Visit(way, 0, _distance.Value, Clearance, _layers, [&](const Collider& part) {
        const auto wall = part.GetInParents<StandingThing>();
        if (wall && wall->_wallColor)
            view._wall = wall->_wallColor->WithAlpha(view._wall.A);
    });
    if (isBehindPorch) {
        // All that is before the house. The far side must not be farther than cameras see.
        constexpr float Reach = 60;
        const Vector3& front = view._cut.Normal;
        Vector3 middle = way.Origin + front * (Reach / 2 - view._cut.DistanceTo(way.Origin));
        middle.y = _shelter->Place().y + Reach / 2;
        view._rooms.push_back(PlacementMatrix(middle, LookRotation(front), Vector3(Reach)));
        return;
    }
    // On stairs, he is in two storeys.
    constexpr float AboveEyes = 0.4f;
    constexpr float Knees = -1;
    for (const auto& room : _air->GetAll<BoxCollider>()) {
        const Bounds bounds = room->Bounds();
        if (bounds.Min().y < way.Origin.y + AboveEyes && bounds.Max().y > way.Origin.y + Knees)
            view._rooms.push_back(room->Transform().WorldMatrix() *
                                  PlacementMatrix(room->Center(), Quaternion(1, 0, 0, 0), room->Size()));
    }
}

void CameraWalls::OnDisabled() {
    const Handle<Camera> camera = Camera::Main();
    if (const auto view = camera ? camera->Get<ClearView>() : nullptr)
        view->ShowAll();
}

}

#include "player/cameras/LeftOut.h"

#include "physics/BoxCollider.h"
#include "physics/ShapeCollider.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

namespace {

// Only an open door hides the player while it is nearer to him than this.
constexpr float BesidePlayer = 0.5f;
// Half as wide as the way on which one sees his head. He may walk close along a wall.
constexpr float Width = 0.2f;
// Only houses are larger than this; see SizeOf.
constexpr float Large = 1.8f;
// Other figures that are nearer to the camera than this aren't drawn.
constexpr float ClosestFigure = 1.1f;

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

// Half the width of what one sees of a box. A long pole isn't large.
float SizeOf(const Bounds& bounds) {
    std::array sizes{bounds.Extents.x, bounds.Extents.y, bounds.Extents.z};
    std::ranges::sort(sizes);
    return sizes[1];
}

// Whether a collider belongs to a thing, like a wall between two rooms, and not to the house itself.
bool IsThing(const Collider& part) {
    return static_cast<bool>(part.GetInParents<StandingThing>());
}

// Whether a collider on the layers of walls is an open door: a trigger that one sees.
bool IsOpenDoor(const Collider& part) {
    return part.IsTrigger() && IsThing(part) && part.GetInChildren<Renderer>();
}

}

CastFilter PartsOf(const Handle<Shell>& house, LayerMask layers) {
    return {layers, Triggers::Included, [house](const Collider& part) {
                const auto whole = part.GetInParents<Shell>();
                return whole && (!house || whole == house);
            }};
}

void LeftOut::FindHouse(const Vector3& head) {
    _air = FindAir(head);
    _house = _air ? _air->GetInParents<Shell>() : nullptr;
    _shelter = _house ? _house : FindPorch(head);
}

Handle<Collider> LeftOut::FindAir(const Vector3& place) const {
    constexpr float Radius = 0.1f;
    std::array<Handle<Collider>, 1> air;
    Physics::OverlapSphere(place, Radius, air, PartsOf(nullptr, _rooms));
    return air[0];
}

Handle<Shell> LeftOut::FindPorch(const Vector3& place) const {
    // Enough for the roof above him and for the deck below his feet.
    constexpr float Reach = 3;
    // Eaves, which are triggers, make no porch.
    CastFilter parts = PartsOf(nullptr, LayerMask::All());
    parts.Triggers = Triggers::Ignored;
    for (const Vector3& way : {Axis::Up, -Axis::Up}) {
        if (const auto part = Physics::Raycast({place, way}, Reach, parts))
            return part->Collider->GetInParents<Shell>();
    }
    return nullptr;
}

std::optional<Vector3> LeftOut::PlaceOfThing(const Collider& collider) const {
    // Another house is one thing, but not with the trees in its garden.
    const auto house = collider.GetInParents<Shell>();
    if (house && house != _shelter && !_outlines.Has(collider.Node().Layer()))
        return house->Place();
    const auto thing = collider.GetInParents<StandingThing>();
    return thing ? std::optional(thing->Place()) : std::nullopt;
}

bool LeftOut::Stays(const Collider& collider) const {
    const bool isInShelter = _shelter && collider.GetInParents<Shell>() == _shelter;
    return isInShelter ? !IsOpenDoor(collider) : !PlaceOfThing(collider);
}

void LeftOut::Update(ClearView& view, const Vector3& head, const Vector3& eye,
    const std::optional<RaycastHit>& wall, float seconds) {
    const Sight sight{{head, Normalized(eye - head)}, Distance(eye, head)};
    const bool isInRoom = _house && FindAir(eye);
    const bool isBehindWall = _house && !isInRoom && (wall || _isIndoors);
    _isIndoors = isInRoom || isBehindWall;
    view._closest = ClosestFigure;
    view._ownBody = _body;
    view._openHouse = isBehindWall ? _house : nullptr;
    view._cut = FindCut(sight, wall, isBehindWall);
    _things.clear();
    SurroundRooms(view, sight, seconds);
    FindThingsInTheWay(sight, view);
    FindOpenDoor(sight);
    FindThingsAround(sight);
    view.LeaveOut(_things, seconds);
}

Plane LeftOut::FindCut(const Sight& sight, const std::optional<RaycastHit>& wall, bool isBehindWall) const {
    if (!_shelter)
        return wall ? Plane::Through(
                          sight.At(std::max(wall->Distance, _ignored + BesidePlayer)), -sight.Direction)
                    : ClearView::NoCut;
    const auto findPart = [&](const auto& accepts) {
        return Physics::Raycast(sight, sight.Length, {_walls, Triggers::Included, [&](const Collider& part) {
                                                          return part.GetInParents<Shell>() == _shelter &&
                                                                 accepts(part);
                                                      }});
    };
    if (!_house) {
        // On a porch, one sees what is before the house, without the back of its shutters. Walls between its
        // rooms, which are seen through an open door, vanish by themselves.
        constexpr float Relief = 0.15f;
        const auto front = findPart([&](const Collider& part) { return !IsOpenDoor(part); });
        return front && !(IsThing(*front->Collider) && FindAir(front->Point))
                   ? Plane::Through(front->Point + front->Normal * Relief, front->Normal)
                   : ClearView::NoCut;
    }
    // Floors and stairs.
    if (const auto floor =
            findPart([](const Collider& part) { return !part.Get<OuterWall>() && !IsThing(part); }))
        return Plane::Through(floor->Point + floor->Normal * 0.02f, floor->Normal);
    if (!isBehindWall)
        return ClearView::NoCut;
    // The air of the rooms begins at the inner side of the wall.
    const auto side =
        Physics::Raycast({sight.At(sight.Length), -sight.Direction}, sight.Length, PartsOf(_house, _rooms));
    return side ? Plane::Through(side->Point, -side->Normal) : ClearView::NoCut;
}

void LeftOut::FindThingsInTheWay(const Sight& sight, const ClearView& view) {
    // He shines through what is smaller than he is. A piece of a wall hides him as soon as it is as wide as
    // he is.
    constexpr float Small = 0.45f;
    constexpr float SmallWall = 0.25f;
    const float start = _ignored + BesidePlayer;
    Visit(sight, start, sight.Length, Width, {_walls.Bits | _outlines.Bits}, [&](const Collider& collider) {
        const std::optional<Vector3> place = PlaceOfThing(collider);
        const bool isWall = !_outlines.Has(collider.Node().Layer());
        if (place && SizeOf(BoundsOf(collider)) > (isWall ? SmallWall : Small))
            _things.push_back(*place);
    });
    // A tree makes room for all that he does.
    constexpr float WidthAtTrees = 0.45f;
    Visit(sight, start, sight.Length, WidthAtTrees, _outlines, [&](const Collider& part) {
        const float size = SizeOf(BoundsOf(part));
        if (size > Small && size < Large)
            _things.push_back(part.GetInParents<StandingThing>()->Place());
    });
    // A house doesn't come back only because one sees him through its door.
    Visit(sight, start, sight.Length, Width, _rooms, [&](const Collider& air) {
        const auto house = air.GetInParents<Shell>();
        if (house && house != _shelter && view.RestOf(house->Place()) < 1)
            _things.push_back(house->Place());
    });
}

void LeftOut::FindOpenDoor(const Sight& sight) {
    constexpr float WidthOfHead = 0.3f;
    Visit(sight, 0, std::min(BesidePlayer, sight.Length), WidthOfHead, _walls, [&](const Collider& part) {
        if (IsOpenDoor(part))
            _things.push_back(part.GetInParents<StandingThing>()->Place());
    });
}

void LeftOut::FindThingsAround(const Sight& sight) {
    constexpr float Nearby = 1.3f;
    Visit({sight.At(sight.Length), -sight.Direction}, 0, sight.Length / 5, Nearby, _outlines,
        [&](const Collider& part) {
            if (SizeOf(BoundsOf(part)) < Large)
                _things.push_back(part.GetInParents<StandingThing>()->Place());
        });
}

void LeftOut::SurroundRooms(ClearView& view, const Sight& sight, float seconds) const {
    constexpr float SecondsToFade = 0.2f;
    const bool isBehindPorch = !_house && _shelter && view._cut != ClearView::NoCut;
    view._wall.A =
        isBehindPorch ? 1 : MoveTowards(view._wall.A, _isIndoors ? 1.0f : 0.0f, seconds / SecondsToFade);
    const bool isShown = _isIndoors || isBehindPorch;
    if (isShown || view._wall.A == 0)
        view._rooms.clear();
    if (!isShown)
        return;
    Visit(sight, 0, sight.Length, Width, _walls, [&](const Collider& part) {
        if (const auto wall = part.Get<OuterWall>())
            view._wall = wall->_color.WithAlpha(view._wall.A);
    });
    if (isBehindPorch) {
        // All that is before the house. The far side must not be farther than cameras see.
        constexpr float Reach = 60;
        const Vector3& front = view._cut.Normal;
        Vector3 middle = sight.Origin + front * (Reach / 2 - view._cut.DistanceTo(sight.Origin));
        middle.y = _shelter->Place().y + Reach / 2;
        view._rooms.push_back(PlacementMatrix(middle, LookRotation(front), Vector3(Reach)));
        return;
    }
    // On stairs, he is in two storeys.
    constexpr float AboveEyes = 0.4f;
    constexpr float Knees = -1;
    for (const auto& room : _air->GetAll<BoxCollider>()) {
        const Bounds bounds = room->Bounds();
        if (bounds.Min().y < sight.Origin.y + AboveEyes && bounds.Max().y > sight.Origin.y + Knees)
            view._rooms.push_back(room->Transform().WorldMatrix() *
                                  PlacementMatrix(room->Center(), Quaternion(1, 0, 0, 0), room->Size()));
    }
}

}

#include "player/cameras/CameraWalls.h"

#include "engine/graphics/Camera.h"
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

}

void CameraWalls::Damped::Approach(float goal, float time, float seconds) {
    const float offset = Value - goal;
    const float change = (Speed + offset / time) * seconds;
    const float rest = std::exp(-seconds / time);
    Speed = (Speed - change / time) * rest;
    Value = goal + (offset + change) * rest;
}

CastFilter CameraWalls::Walls(const Ray& way) const {
    // A camera that looks up from below would be behind furniture.
    const bool isLow = _leftOut.House() && way.Direction.y < 0;
    const LayerMask walls = _leftOut._walls;
    const auto accepts = [this, walls](const Collider& collider) {
        if (walls.Has(collider.Node().Layer()))
            return _leftOut.Stays(collider);
        return !collider.IsTrigger() && collider.GetInParents<Shell>() == _leftOut.House() &&
               !static_cast<const ShapeCollider&>(collider).Owner();
    };
    return {{isLow ? walls.Bits | _furniture.Bits : walls.Bits}, Triggers::Included, accepts};
}

std::optional<RaycastHit> CameraWalls::FindWall(const Ray& way, float length, float clearance) const {
    const float ignored = std::min(_leftOut._ignored, length);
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
    if (!_leftOut.IsIndoors() || _leftOut.FindAir(end))
        return length;
    const auto side =
        Physics::Raycast({end, -way.Direction}, length, PartsOf(_leftOut.House(), _leftOut._rooms));
    return side ? length - side->Distance : 0;
}

Vector3 CameraWalls::Limit(const Vector3& position, const Vector3& target, float seconds) {
    constexpr float TimeToComeCloser = 0.05f;
    constexpr float TimeToGoBack = 0.3f;
    constexpr float TimeToMoveAside = 0.15f;
    const float length = Distance(position, target);
    if (length <= Clearance)
        return position;
    _leftOut.FindHouse(target);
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
    if (!IsOn() || !camera)
        return _place;
    auto& view = camera->Node().Ensure<ClearView>();
    // Whoever rides in a vehicle doesn't shine through it.
    view._showsHiddenBody = !GetInParents<Rigidbody>();
    _leftOut.Update(view, target, _place, FindWall(way, goal, LeastClearance), seconds);
    return _place;
}

Ray CameraWalls::LowerAtCeiling(const Ray& way, float length, float seconds) {
    constexpr float TimeToLower = 0.1f;
    constexpr float Level = 0.7f;
    const float rise = std::min(way.Direction.y, 1.0f);
    // The camera keeps its distance below the roof of a porch.
    const float reach = _leftOut.House() ? std::min(length, _nearest) : length;
    std::optional<RaycastHit> ceiling;
    if (_leftOut.Shelter() && rise > 0)
        ceiling = Physics::SphereCast(way, Clearance, reach, PartsOf(_leftOut.Shelter(), _leftOut._walls));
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
    if (!_leftOut.Shelter() || depth <= 0)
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
    if (std::abs(offset) == Most || !wall || !wall->Collider->Get<OuterWall>())
        return share * offset;
    constexpr float Along = 0.5f;
    const Vector3 across = wall->Collider->Transform().Forward();
    const float direction = Dot(way.Direction, across);
    if (std::abs(direction) > Along)
        return share * offset;
    // It moves to the nearer side of that wall, and stays there while both are equally near.
    constexpr float Equal = 0.1f;
    const float side = direction + std::copysign(Equal, Dot(_place - wall->Point, across));
    return share * std::copysign(Most, side * Dot(right, across));
}

void CameraWalls::OnDisabled() {
    const Handle<Camera> camera = Camera::Main();
    if (const auto view = camera ? camera->Get<ClearView>() : nullptr)
        view->ShowAll();
}

}

#include "player/click/SeenRay.h"

#include "player/players/RemotePlayable.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

using namespace Engine;

namespace {

// Whether the ray meets a cube whose sides are 1 in this placement, or starts in it.
bool Meets(const Ray& ray, const Matrix4& cube) {
    const Matrix4 toCube = glm::inverse(cube);
    const Vector3 start = TransformPoint(toCube, ray.Origin);
    const Vector3 way = TransformVector(toCube, ray.Direction);
    const Vector3 one = (-0.5f - start) / way;
    const Vector3 other = (0.5f - start) / way;
    const Vector3 entries = glm::min(one, other);
    const Vector3 exits = glm::max(one, other);
    return std::max({entries.x, entries.y, entries.z, 0.0f}) < std::min({exits.x, exits.y, exits.z});
}

}

SeenRay::SeenRay(const Handle<Camera>& camera, const Ray& ray)
    : _line(ray)
    , _view(camera ? camera->Get<ClearView>() : nullptr) {
    if (!_view)
        return;
    _eye = camera->Transform().Position();
    if (_view->_cut.DistanceTo(ray.Origin) < 0)
        _line.Origin = ray.At(_view->_cut.Hit(ray).value_or(0));
    _endsAtWall = !_view->_rooms.empty() && std::ranges::none_of(_view->_rooms,
                                                [&](const Matrix4& room) { return Meets(_line, room); });
}

bool SeenRay::Shows(const Collider& collider) const {
    if (!_view)
        return true;
    if (_endsAtWall)
        return false;
    if (collider.Get<Character::RemotePlayable>()) {
        const Vector3 offset = collider.Transform().Position() - _eye;
        return Length(Vector2(offset.x, offset.z)) >= _view->_closest;
    }
    return _view->RestOf(collider) > 0.5f;
}

}

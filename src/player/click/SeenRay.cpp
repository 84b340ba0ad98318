#include "player/click/SeenRay.h"

#include "engine/cameras/Shell.h"
#include "player/players/RemotePlayable.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

using namespace Engine;

SeenRay::SeenRay(const Handle<Camera>& camera, const Ray& ray)
    : _line(ray)
    , _view(camera ? camera->Get<ClearView>() : nullptr) {
    if (!_view)
        return;
    _eye = camera->Transform().Position();
    const Vector3 forward = camera->Transform().Forward();
    const float hidden = _view->_sceneryStart - Dot(ray.Origin - _eye, forward);
    _line.Origin = ray.At(std::max(hidden, 0.0f) / Dot(ray.Direction, forward));
}

bool SeenRay::Shows(const Collider& collider) const {
    if (!_view)
        return true;
    if (collider.Get<Character::RemotePlayable>()) {
        const Vector3 offset = collider.Transform().Position() - _eye;
        return Length(Vector2(offset.x, offset.z)) >= _view->_closest;
    }
    const auto thing = collider.GetInParents<StandingThing>();
    const auto house = collider.GetInParents<Shell>();
    return (!thing || _view->RestOf(thing->Place()) > 0.5f) &&
           (!house || _view->RestOf(house->Place()) > 0.5f);
}

}

#include "engine/cameras/VirtualCamera.h"

#include "engine/cameras/CameraLimit.h"
#include "engine/cameras/CameraOrder.h"
#include "engine/core/Runtime.h"

namespace Engine {

void VirtualCamera::OnEnabled() {
    Part<CameraOrder>().Enabled.push_back(this);
}

void VirtualCamera::OnDisabled() {
    std::erase(Part<CameraOrder>().Enabled, this);
}

void VirtualCamera::DropFormerState() {
    _followed.Reset();
    _watched.Reset();
}

void VirtualCamera::UpdatePlacement(float seconds) {
    const Vector3 position =
        _follow
            ? _followed.Follow(_follow->Position() + _follow->Rotation() * _followOffset, _followLag, seconds)
            : Transform().Position();
    if (_lookAt)
        LookFrom(position, _lookAt->Position(), seconds);
    else
        Transform().SetPosition(position);
}

void VirtualCamera::LookFrom(const Vector3& position, const Vector3& target, float seconds) {
    const Vector3 watched = _watched.Follow(target, _lookLag, seconds);
    const Handle<CameraLimit> limit = Get<CameraLimit>();
    const Vector3 place = limit ? limit->Limit(position, watched, seconds) : position;
    // The limit may move the camera aside, but it doesn't turn it to the side.
    const Vector3 right = Normalized(Cross(Axis::Up, watched - position));
    const Vector3 way = watched - place - right * Dot(watched - place, right);
    Transform().SetPlacement(place, way == Vector3() ? Transform().Rotation() : LookRotation(way));
}

}

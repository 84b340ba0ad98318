#include "engine/scene/Transform.h"

namespace Engine {

void Transform::SetLocalPosition(const Vector3& position) {
    _position = position;
    OnLocalPlaceSet();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    _rotation = rotation;
    OnLocalPlaceSet();
}

void Transform::SetLocalScale(const Vector3& scale) {
    _scale = scale;
    OnLocalPlaceSet();
}

void Transform::SetLocalPlace(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    _rotation = rotation;
    _scale = scale;
    SetLocalPosition(position);
}

Quaternion Transform::Rotation() const {
    const SceneNode* parent = Node().Parent();
    return parent ? parent->Transform().Rotation() * _rotation : _rotation;
}

Vector3 Transform::WorldScale() const {
    const Matrix4& world = WorldMatrix();
    return {Length(Vector3(world[0])), Length(Vector3(world[1])), Length(Vector3(world[2]))};
}

void Transform::SetPosition(const Vector3& position) {
    const SceneNode* parent = Node().Parent();
    SetLocalPosition(parent ? parent->Transform().ToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    const SceneNode* parent = Node().Parent();
    SetLocalRotation(parent ? Inverse(parent->Transform().Rotation()) * rotation : rotation);
}

void Transform::SetPlacement(const Vector3& position, const Quaternion& rotation) {
    SetPosition(position);
    SetRotation(rotation);
}

const Matrix4& Transform::WorldMatrix() const {
    if (!_isWorldKnown) {
        const SceneNode* parent = Node().Parent();
        const Matrix4 local = PlacementMatrix(_position, _rotation, _scale);
        _world = parent ? parent->Transform().WorldMatrix() * local : local;
        _isWorldKnown = true;
    }
    return _world;
}

void Transform::RotateAbout(const Vector3& point, const Vector3& axis, float degrees) {
    const Quaternion turn = AngleAxis(degrees, axis);
    const Quaternion rotation = turn * Rotation();
    SetPosition(Engine::RotateAbout(Position(), point, turn));
    SetRotation(rotation);
}

void Transform::Observe(PlaceObserver& observer) {
    observer._next = std::exchange(_observers, &observer);
}

void Transform::StopObserving(PlaceObserver& observer) {
    for (PlaceObserver** place = &_observers; *place; place = &(*place)->_next) {
        if (*place == &observer) {
            *place = std::exchange(observer._next, nullptr);
            return;
        }
    }
}

void Transform::MarkMoved() {
    // If this world matrix is not known, those of the children are not either: each is worked out from its
    // parent's.
    if (!std::exchange(_isWorldKnown, false))
        return;
    for (PlaceObserver* observer = _observers; observer; observer = observer->_next)
        observer->OnPlaceChanged();
    const SceneNode& node = Node();
    for (int i = 0; i < node.ChildCount(); ++i)
        node.Child(i).Transform().MarkMoved();
}

}

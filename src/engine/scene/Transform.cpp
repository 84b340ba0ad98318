/*
 * Stores a place relative to the parent and derives the world matrix from it on demand. World
 * setters convert to the parent's space and then call the local ones, which end in
 * OnLocalPlaceSet. WorldMatrix validates the ancestors before the object itself, and MarkMoved
 * relies on that to stop early.
 */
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

// Rotation and scale are stored first, so that the notification raised through the virtual
// SetLocalPosition finds all three set.
void Transform::SetLocalPlace(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    _rotation = rotation;
    _scale = scale;
    SetLocalPosition(position);
}

Quaternion Transform::Rotation() const {
    const Transform* const parent = Parent();
    return parent ? parent->Rotation() * _rotation : _rotation;
}

// The lengths of the matrix columns carry no sign: a scale of -2 gives 2.
Vector3 Transform::WorldScale() const {
    const Matrix4& world = WorldMatrix();
    return {Length(Vector3(world[0])), Length(Vector3(world[1])), Length(Vector3(world[2]))};
}

void Transform::SetPosition(const Vector3& position) {
    const Transform* const parent = Parent();
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    const Transform* const parent = Parent();
    // Solves parent * local = world for local: under a parent turned by 30 degrees about an axis,
    // a world turn of 90 about it is stored as 60.
    SetLocalRotation(parent ? Inverse(parent->Rotation()) * rotation : rotation);
}

void Transform::SetPlacement(const Vector3& position, const Quaternion& rotation) {
    SetPosition(position);
    SetRotation(rotation);
}

const Matrix4& Transform::WorldMatrix() const {
    if (!_isWorldKnown) {
        const Transform* const parent = Parent();
        _world = parent ? parent->WorldMatrix() * LocalMatrix() : LocalMatrix();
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
    // If this world matrix is invalid, those of the children are too, because each is computed from its
    // parent's.
    if (!std::exchange(_isWorldKnown, false))
        return;
    // The next link is read after the callback, so an observer must not stop observing inside it:
    // its link would be null, and the rest would be skipped.
    for (PlaceObserver* observer = _observers; observer; observer = observer->_next)
        observer->OnPlaceChanged();
    for (Transform* child = _firstChild; child; child = child->_next)
        child->MarkMoved();
}

void Transform::LinkTo(Transform* parent) {
    // Without a previous sibling, this is the parent's first child, so the parent's link moves on
    // instead.
    if (_previous)
        _previous->_next = _next;
    else if (_parent)
        _parent->_firstChild = _next;
    if (_next)
        _next->_previous = _previous;
    _parent = parent;
    _previous = nullptr;
    // New children go to the front, so this list does not follow the order of siblings.
    _next = parent ? std::exchange(parent->_firstChild, this) : nullptr;
    if (_next)
        _next->_previous = this;
}

void Transform::Replace(Transform& former) {
    _position = former._position;
    _rotation = former._rotation;
    _scale = former._scale;
    _world = former._world;
    _isWorldKnown = former._isWorldKnown;
    _observers = std::exchange(former._observers, nullptr);
    LinkTo(former._parent);
    former.LinkTo(nullptr);
    // Each LinkTo takes the child off the former list, which ends the loop. Children A, B, C
    // become C, B, A; their cached matrices stay valid because the place is the same.
    while (former._firstChild)
        former._firstChild->LinkTo(this);
}

}

#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Math.h"

namespace Engine {

// Is notified when an object may have moved in the world, also through one of its ancestors. There is one
// notification only, until the transform's world matrix is read again. The callback itself must not read it.
class PlaceObserver {
public:
    virtual void OnPlaceChanged() = 0;

protected:
    PlaceObserver() = default;
    PlaceObserver(const PlaceObserver&) = delete;
    PlaceObserver& operator=(const PlaceObserver&) = delete;
    ~PlaceObserver() = default;

private:
    friend class Transform;

    PlaceObserver* _next = nullptr;
};

// The position, rotation and scale of a scene object, relative to its parent and in the world. Every object
// has one.
class Transform : public Component {
public:
    // The transform of the object's parent, or null.
    const Transform* Parent() const {
        if (IsDestroyed())
            Detail::ThrowMissingReference();
        return _parent;
    }

    const Vector3& LocalPosition() const { return _position; }

    const Quaternion& LocalRotation() const { return _rotation; }

    const Vector3& LocalScale() const { return _scale; }

    Vector3 LocalEuler() const { return ToEuler(_rotation); }

    virtual void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);

    void SetLocalEuler(const Vector3& degrees) { SetLocalRotation(FromEuler(degrees)); }

    void SetLocalScale(const Vector3& scale);
    // Sets position, rotation and scale at once.
    void SetLocalPlace(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    Vector3 Position() const { return Vector3(WorldMatrix()[3]); }

    Quaternion Rotation() const;

    Vector3 Euler() const { return ToEuler(Rotation()); }

    // The size in the world of one unit of this object, along its own axes.
    Vector3 WorldScale() const;

    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);

    void SetEuler(const Vector3& degrees) { SetRotation(FromEuler(degrees)); }

    void SetPlacement(const Vector3& position, const Quaternion& rotation);

    Vector3 Forward() const { return Rotation() * Axis::Forward; }

    Vector3 Up() const { return Rotation() * Axis::Up; }

    Vector3 Right() const { return Rotation() * Axis::Right; }

    // Converts from this object's space to its parent's.
    Matrix4 LocalMatrix() const { return PlacementMatrix(_position, _rotation, _scale); }

    // Converts from this object's space to the world's.
    const Matrix4& WorldMatrix() const;

    Vector3 ToWorld(const Vector3& point) const { return TransformPoint(WorldMatrix(), point); }

    Vector3 ToLocal(const Vector3& point) const { return TransformPoint(glm::inverse(WorldMatrix()), point); }

    // Directions are only rotated, not moved or scaled.
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }

    Vector3 DirectionToLocal(const Vector3& direction) const { return Inverse(Rotation()) * direction; }

    void RotateAbout(const Vector3& point, const Vector3& axis, float degrees);

    // Registers an observer, for parts of the engine that keep something at the place of the object. The
    // observer must be removed before it is destroyed.
    void Observe(PlaceObserver& observer);
    void StopObserving(PlaceObserver& observer);

protected:
    // Marks the cached world matrices of this object and its descendants as invalid, and notifies the
    // observers.
    void MarkMoved();

    // Called when the place relative to the parent has been set.
    virtual void OnLocalPlaceSet() { MarkMoved(); }

    // Called when this has become the transform of its object, or when the object has got another parent.
    virtual void OnPlaced() { MarkMoved(); }

    // Called when a child has been removed or the order of the children has changed.
    virtual void OnChildrenChanged() {}

private:
    friend class SceneNode;

    // Links this transform to another parent, or to none.
    void LinkTo(Transform* parent);
    // Takes over the place, parent, children and observers of another transform.
    void Replace(Transform& former);

    // Parent, children and siblings are linked directly, and the fields that are read in every frame lie side
    // by side: with thousands of transforms, loading them from memory takes longer than the computation.
    Transform* _firstChild = nullptr;
    Transform* _next = nullptr;
    Transform* _previous = nullptr;
    PlaceObserver* _observers = nullptr;
    mutable bool _isWorldKnown = false;
    Transform* _parent = nullptr;
    Vector3 _position{0};
    Quaternion _rotation{1, 0, 0, 0};
    Vector3 _scale{1};
    mutable Matrix4 _world{1};
};

}

#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Math.h"

namespace Engine {

// Hears that an object may have got another place in the world, also through one above it. It hears of it
// once; to hear of the next change, it asks the transform for the place again. It must not do so in the
// callback.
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

// Where a scene object is, how it is turned and how large it is, in itself and in the world. Every object has
// one.
class Transform : public Component {
public:
    // That of the object above, or null.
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
    // All three at once.
    void SetLocalPlace(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    Vector3 Position() const { return Vector3(WorldMatrix()[3]); }

    Quaternion Rotation() const;

    Vector3 Euler() const { return ToEuler(Rotation()); }

    // How large a unit of this object appears in the world, along its own axes.
    Vector3 WorldScale() const;

    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);

    void SetEuler(const Vector3& degrees) { SetRotation(FromEuler(degrees)); }

    void SetPlacement(const Vector3& position, const Quaternion& rotation);

    Vector3 Forward() const { return Rotation() * Axis::Forward; }

    Vector3 Up() const { return Rotation() * Axis::Up; }

    Vector3 Right() const { return Rotation() * Axis::Right; }

    // From this object's space to its parent's.
    Matrix4 LocalMatrix() const { return PlacementMatrix(_position, _rotation, _scale); }

    // From this object's space to the world's, and back.
    const Matrix4& WorldMatrix() const;

    Vector3 ToWorld(const Vector3& point) const { return TransformPoint(WorldMatrix(), point); }

    Vector3 ToLocal(const Vector3& point) const { return TransformPoint(glm::inverse(WorldMatrix()), point); }

    // Directions are turned only.
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }

    Vector3 DirectionToLocal(const Vector3& direction) const { return Inverse(Rotation()) * direction; }

    void RotateAbout(const Vector3& point, const Vector3& axis, float degrees);

    // For parts of the engine that keep something where the object is. They stop before they go.
    void Observe(PlaceObserver& observer);
    void StopObserving(PlaceObserver& observer);

protected:
    // The cached world matrices of this object and of those below it are no longer valid.
    void MarkMoved();

    // The place within the parent has been set.
    virtual void OnLocalPlaceSet() { MarkMoved(); }

    // This has become the transform of its object, or the object has got another parent.
    virtual void OnPlaced() { MarkMoved(); }

    // A child has gone, or the children have another order.
    virtual void OnChildrenChanged() {}

private:
    friend class SceneNode;

    // Makes this one of those that move with the parent, or with none.
    void MoveWith(Transform* parent);
    // Takes the place of another transform, which is then without a family.
    void Replace(Transform& former);

    // The family is linked from transform to transform, and what is asked of each in every frame lies
    // together: there are thousands, and fetching them from memory takes longer than working them out.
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

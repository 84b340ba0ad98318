/*
 * Keeps the shapes in the physics world in step with the settings of the colliders. A setter
 * stores its value and then calls OnShapeChanged, which asks the world to rebuild the collider,
 * but only while it is on. The MakeShape methods turn the stored settings and a scale into a
 * shape, or into none for a mesh without triangles in its first part.
 */
#include "physics/ShapeCollider.h"

#include "physics/BoxCollider.h"
#include "physics/CapsuleCollider.h"
#include "physics/MeshCollider.h"
#include "physics/PhysicsWorld.h"
#include "physics/SphereCollider.h"

namespace Engine {

using Detail::ColliderShape;

ShapeCollider::ShapeCollider()
    : _state(std::make_unique<Detail::ColliderState>(*this)) {}

ShapeCollider::~ShapeCollider() = default;

void ShapeCollider::SetTrigger(bool isTrigger) {
    if (isTrigger == IsTrigger())
        return;
    // The base class gets the new value first, so that the rebuild below already sees it.
    Collider::SetTrigger(isTrigger);
    OnShapeChanged();
}

Handle<Mover> ShapeCollider::Owner() const {
    return _state->Owner;
}

Bounds ShapeCollider::Bounds() const {
    if (!_state->IsOn)
        return {};
    // Comes before the reads below, so that they see the object's latest place.
    Part<PhysicsWorld>().SyncTransforms();
    // A collider can be on without a shape, since MakeShape may return none.
    if (!_state->Shape)
        return {};
    btVector3 minimum;
    btVector3 maximum;
    _state->Shape->Shape->getAabb(_state->Object.getWorldTransform(), minimum, maximum);
    return Bounds::Between(Detail::FromBullet(minimum), Detail::FromBullet(maximum));
}

void ShapeCollider::OnEnabled() {
    Part<PhysicsWorld>().EnableCollider(*this);
}

void ShapeCollider::OnDisabled() {
    Part<PhysicsWorld>().DisableCollider(*this);
}

void ShapeCollider::OnParentChanged() {
    OnShapeChanged();
}

void ShapeCollider::OnShapeChanged() {
    if (_state->IsOn)
        Part<PhysicsWorld>().RebuildCollider(*this);
}

void BoxCollider::SetCenter(const Vector3& center) {
    _center = center;
    OnShapeChanged();
}

void BoxCollider::SetSize(const Vector3& size) {
    _size = size;
    OnShapeChanged();
}

std::unique_ptr<ColliderShape> BoxCollider::MakeShape(const Vector3& scale, Inside) const {
    return ColliderShape::Box(_center * scale, _size * scale);
}

void SphereCollider::SetCenter(const Vector3& center) {
    _center = center;
    OnShapeChanged();
}

void SphereCollider::SetRadius(float radius) {
    _radius = radius;
    OnShapeChanged();
}

std::unique_ptr<ColliderShape> SphereCollider::MakeShape(const Vector3& scale, Inside) const {
    // The radius ignores the sign of a mirrored scale, but the centre follows it: with scale (-2,
    // 1, 1), radius 0.5 becomes 1 and centre (1, 0, 0) becomes (-2, 0, 0).
    const Vector3 size = glm::abs(scale);
    return ColliderShape::Sphere(_center * scale, _radius * std::max({size.x, size.y, size.z}));
}

void CapsuleCollider::SetCenter(const Vector3& center) {
    _center = center;
    OnShapeChanged();
}

void CapsuleCollider::SetRadius(float radius) {
    _radius = radius;
    OnShapeChanged();
}

void CapsuleCollider::SetHeight(float height) {
    _height = height;
    OnShapeChanged();
}

std::unique_ptr<ColliderShape> CapsuleCollider::MakeShape(const Vector3& scale, Inside) const {
    // The capsule stands along Y, so X and Z widen it and Y stretches it: scale (2, 3, 1) turns
    // radius 0.5 and height 2 into 1 and 6.
    const Vector3 size = glm::abs(scale);
    return ColliderShape::Capsule(_center * scale, _radius * std::max(size.x, size.z), _height * size.y);
}

void MeshCollider::SetMesh(Ref<Engine::Mesh> mesh) {
    _mesh = std::move(mesh);
    OnShapeChanged();
}

std::unique_ptr<ColliderShape> MeshCollider::MakeShape(const Vector3& scale, Inside inside) const {
    if (!_mesh || _mesh->SubMeshCount() == 0 || _mesh->SubMesh(0).empty())
        return nullptr;
    return inside == Inside::Filled ? ColliderShape::Hull(*_mesh, scale) : ColliderShape::Mesh(*_mesh, scale);
}

}

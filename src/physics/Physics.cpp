#include "physics/Physics.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

namespace {

using Detail::CastHit;
using Detail::CastRay;
using Detail::ColliderState;
using Detail::FromBullet;
using Detail::Probe;
using Detail::ToBullet;

bool Matches(const ColliderState& state, const CastFilter& filter) {
    Collider& collider = state.Collider;
    return (filter.Triggers == Triggers::Included || !collider.IsTrigger()) &&
           filter.Layers.Has(collider.Node().Layer()) && (!filter.Accepts || filter.Accepts(collider));
}

// Limits a cast to the far end of the collider, because long casts lose precision.
float LimitLength(const btVector3& origin, float length, const ColliderState& state) {
    const btBroadphaseProxy& bounds = *state.Object.getBroadphaseHandle();
    const btVector3 center = (bounds.m_aabbMin + bounds.m_aabbMax) * 0.5f;
    return std::min(length, (center - origin).length() + (bounds.m_aabbMax - bounds.m_aabbMin).length());
}

// Calls visit(hit) for each collider that is hit, and continues up to the length that it returns. Without a
// probe, casts a ray.
template <class F>
void Cast(const Probe* probe, const Vector3& from, const Vector3& towards, float length,
    const CastFilter& filter, const F& visit) {
    auto& world = Part<PhysicsWorld>();
    world.SyncTransforms();
    const btVector3 origin = ToBullet(from);
    const btVector3 direction = ToBullet(Normalized(towards));
    if (direction.isZero() || length < 0)
        return;
    btVector3 minimum = origin;
    btVector3 maximum = origin;
    if (probe)
        probe->Shape.getAabb(probe->Place, minimum, maximum);
    world.VisitSweep(minimum, maximum, direction, length, [&](const ColliderState& state) {
        if (!Matches(state, filter))
            return;
        const btTransform& place = state.Object.getWorldTransform();
        const btCollisionShape& shape = *state.Shape->Shape;
        const float rest = LimitLength(origin, length, state) + (maximum - minimum).length();
        const std::optional<CastHit> hit =
            probe ? probe->Cast(direction, std::min(rest, length), shape, place)
                  : CastRay(origin, direction, std::min(rest, length), shape, place);
        if (hit)
            length = visit(
                RaycastHit{FromBullet(hit->Point), FromBullet(hit->Normal), hit->Distance, state.Collider});
    });
}

std::optional<RaycastHit> FindNearest(
    const Probe* probe, const Ray& ray, float length, const CastFilter& filter) {
    std::optional<RaycastHit> nearest;
    Cast(probe, ray.Origin, ray.Direction, length, filter, [&](RaycastHit hit) {
        nearest = std::move(hit);
        return nearest->Distance;
    });
    return nearest;
}

int FindAll(
    const Probe* probe, const Ray& ray, std::span<RaycastHit> hits, float length, const CastFilter& filter) {
    if (hits.empty())
        return 0;
    std::size_t count = 0;
    Cast(probe, ray.Origin, ray.Direction, length, filter, [&](RaycastHit hit) {
        count = std::min(count + 1, hits.size());
        // Farther hits move back; in a full buffer the last one is dropped.
        std::size_t place = count - 1;
        for (; place > 0 && hits[place - 1].Distance > hit.Distance; --place)
            hits[place] = std::move(hits[place - 1]);
        hits[place] = std::move(hit);
        return count == hits.size() ? hits.back().Distance : length;
    });
    return static_cast<int>(count);
}

int Overlap(const Probe& probe, std::span<Handle<Collider>> colliders, const CastFilter& filter) {
    auto& world = Part<PhysicsWorld>();
    world.SyncTransforms();
    btVector3 minimum;
    btVector3 maximum;
    probe.Shape.getAabb(probe.Place, minimum, maximum);
    std::size_t count = 0;
    world.VisitBox(minimum, maximum, [&](const ColliderState& state) {
        if (count < colliders.size() && Matches(state, filter) &&
            probe.Overlaps(*state.Shape->Shape, state.Object.getWorldTransform()))
            colliders[count++] = state.Collider;
    });
    return static_cast<int>(count);
}

btTransform At(const Vector3& position) {
    return btTransform(btQuaternion::getIdentity(), ToBullet(position));
}

}

std::optional<RaycastHit> Physics::Raycast(const Ray& ray, float length, const CastFilter& filter) {
    return FindNearest(nullptr, ray, length, filter);
}

std::optional<RaycastHit> Physics::SphereCast(
    const Ray& ray, float radius, float length, const CastFilter& filter) {
    const btSphereShape sphere(radius);
    const Probe probe{sphere, At(ray.Origin)};
    return FindNearest(&probe, ray, length, filter);
}

int Physics::Raycast(const Ray& ray, std::span<RaycastHit> hits, float length, const CastFilter& filter) {
    return FindAll(nullptr, ray, hits, length, filter);
}

int Physics::SphereCast(
    const Ray& ray, float radius, std::span<RaycastHit> hits, float length, const CastFilter& filter) {
    const btSphereShape sphere(radius);
    const Probe probe{sphere, At(ray.Origin)};
    return FindAll(&probe, ray, hits, length, filter);
}

int Physics::OverlapSphere(
    const Vector3& center, float radius, std::span<Handle<Collider>> colliders, const CastFilter& filter) {
    const btSphereShape sphere(radius);
    return Overlap({sphere, At(center)}, colliders, filter);
}

std::vector<Vector3> Physics::Surfaces(const Bounds& box, const CastFilter& filter) {
    auto& world = Part<PhysicsWorld>();
    world.SyncTransforms();
    std::vector<Vector3> corners;
    const btVector3 minimum = ToBullet(box.Min());
    const btVector3 maximum = ToBullet(box.Max());
    world.VisitBox(minimum, maximum, [&](const ColliderState& state) {
        if (Matches(state, filter))
            Detail::AddSurface(*state.Shape->Shape, state.Object.getWorldTransform(), corners);
    });
    return corners;
}

const Vector3& Physics::Gravity() {
    return Part<PhysicsWorld>().Gravity;
}

void Physics::SetGravity(const Vector3& gravity) {
    auto& world = Part<PhysicsWorld>();
    world.Gravity = gravity;
    for (Detail::MoverState* mover : world.Movers())
        mover->MustWake = true;
}

float Physics::HighestTurningSpeed() {
    return Part<PhysicsWorld>().HighestTurningSpeed;
}

void Physics::SetHighestTurningSpeed(float radiansPerSecond) {
    Part<PhysicsWorld>().HighestTurningSpeed = radiansPerSecond;
}

EventPort<void()>& Physics::BodiesWillMove() {
    return Part<PhysicsWorld>().BodiesWillMove;
}

}

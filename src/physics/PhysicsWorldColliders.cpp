#include "physics/PhysicsWorld.h"

#include "physics/Poses.h"

namespace Engine {

using Detail::AreNear;
using Detail::ColliderState;
using Detail::IsSolid;
using Detail::MoverState;
using Detail::Pose;
using Detail::ToTransform;
using Detail::WorldPose;
using Detail::WorldScaleOf;

namespace {

// The pose of an object relative to one above it, in the axes of that one and scaled as in the world. It is
// computed from local poses only, so it stays exactly the same while both move together.
Pose PoseIn(const SceneNode& above, const Vector3& scaleAbove, const SceneNode& node) {
    Pose pose;
    for (const SceneNode* step = &node; step != &above; step = step->Parent()) {
        const Transform& transform = step->Transform();
        pose.Position =
            transform.LocalPosition() + transform.LocalRotation() * (transform.LocalScale() * pose.Position);
        pose.Rotation = transform.LocalRotation() * pose.Rotation;
    }
    pose.Position *= scaleAbove;
    return pose;
}

}

void PhysicsWorld::EnableCollider(ShapeCollider& collider) {
    ColliderState& state = *collider._state;
    state.IsOn = true;
    collider.Transform().Observe(state);
    RebuildCollider(collider);
}

void PhysicsWorld::DisableCollider(ShapeCollider& collider) {
    ColliderState& state = *collider._state;
    state.IsOn = false;
    collider.Transform().StopObserving(state);
    SetOwner(state, nullptr);
    RemoveObject(state);
    state.Shape = nullptr;
}

void PhysicsWorld::RebuildCollider(ShapeCollider& collider) {
    ColliderState& state = *collider._state;
    // Removes the owner's body, which still uses the old shape.
    SetOwner(state, nullptr);
    RemoveObject(state);
    state.Shape = nullptr;
    SetOwner(state, OwnerFor(collider.Node()));
    UpdatePlacement(state);
}

void PhysicsWorld::RebuildColliders(const SceneNode& node) {
    node.VisitTree([this](const SceneNode& each) {
        each.Visit<ShapeCollider>([this](ShapeCollider& collider) {
            if (collider._state->IsOn)
                RebuildCollider(collider);
            return false;
        });
        return false;
    });
}

Mover* PhysicsWorld::OwnerFor(const SceneNode& node) {
    for (const SceneNode* each = &node; each; each = each->Parent()) {
        bool hasMover = false;
        Mover* active = nullptr;
        each->Visit<Mover>([&](Mover& mover) {
            hasMover = hasMover || !mover._state->IsDestroyed;
            if (mover._state->MovesObject)
                active = &mover;
            return false;
        });
        if (hasMover)
            return active;
    }
    return nullptr;
}

void PhysicsWorld::SetOwner(ColliderState& state, Mover* owner) {
    if (state.Owner == owner)
        return;
    if (state.Owner) {
        std::erase(state.Owner->_state->Colliders, &state);
        RemoveBody(*state.Owner->_state);
    }
    state.Owner = owner;
    if (owner) {
        owner->_state->Colliders.push_back(&state);
        RemoveBody(*owner->_state);
    }
}

void PhysicsWorld::UpdatePlacement(ColliderState& state) {
    const Transform& transform = state.Collider.Transform();
    const Vector3 scale = WorldScaleOf(transform);
    MoverState* const owner = state.Owner ? state.Owner->_state.get() : nullptr;
    if (!state.Shape || !AreNear(scale, state.Scale, 1e-4f * Length(scale))) {
        // A collider that changes its size comes back to its place in the tree.
        if (state.Object.getBroadphaseHandle())
            --_newInTree;
        RemoveObject(state);
        if (owner)
            RemoveBody(*owner);
        const bool isFilled =
            state.Collider.IsTrigger() || (owner && owner->Body && !owner->Body->IsKinematic());
        using Inside = ShapeCollider::Inside;
        state.Scale = scale;
        state.Shape = state.Collider.MakeShape(scale, isFilled ? Inside::Filled : Inside::Hollow);
        if (!state.Shape)
            return;
        state.Shape->Shape->setUserPointer(&state);
        state.Object.setCollisionShape(state.Shape->Shape.get());
        state.Object.setUserPointer(&state);
    }
    if (owner) {
        const Pose place = PoseIn(owner->Mover.Node(), owner->Scale, state.Collider.Node());
        if (!AreNear(place.Position, state.PoseInOwner.Position, 1e-5f) ||
            !AreNear(place.Rotation, state.PoseInOwner.Rotation)) {
            state.PoseInOwner = place;
            RemoveBody(*owner);
        }
    }
    UpdateObject(state);
}

void PhysicsWorld::UpdateObject(ColliderState& state) {
    if (!state.Shape)
        return;
    Pose pose = state.Owner ? state.Owner->_state->Current * state.PoseInOwner
                            : WorldPose(state.Collider.Transform());
    pose.Position = pose.ToWorld(state.Shape->Center);
    state.Object.setWorldTransform(ToTransform(pose));
    btVector3 minimum;
    btVector3 maximum;
    state.Shape->Shape->getAabb(state.Object.getWorldTransform(), minimum, maximum);
    const btVector3 margin(gContactBreakingThreshold, gContactBreakingThreshold, gContactBreakingThreshold);
    minimum -= margin;
    maximum += margin;
    const bool isStatic = !state.Owner && IsSolid(state);
    // Bullet searches the tree for what a new or moved object may collide with. An object that is there for
    // queries only collides with nothing.
    _tree.m_deferedcollide = !isStatic;
    btBroadphaseProxy* const proxy = state.Object.getBroadphaseHandle();
    if (!proxy) {
        ++_newInTree;
        state.Object.setBroadphaseHandle(
            _tree.createProxy(minimum, maximum, state.Shape->Shape->getShapeType(), &state.Object,
                isStatic ? Detail::Static : Detail::QueryOnly, isStatic ? Detail::Dynamic : 0, &_dispatcher));
    } else {
        if (isStatic)
            WakeBodiesIn(proxy->m_aabbMin, proxy->m_aabbMax);
        _tree.setAabb(proxy, minimum, maximum, &_dispatcher);
    }
    _tree.m_deferedcollide = false;
    if (isStatic)
        WakeBodiesIn(minimum, maximum);
}

void PhysicsWorld::RemoveObject(ColliderState& state) {
    btBroadphaseProxy* const proxy = state.Object.getBroadphaseHandle();
    if (!proxy)
        return;
    if (proxy->m_collisionFilterGroup == Detail::Static)
        WakeBodiesIn(proxy->m_aabbMin, proxy->m_aabbMax);
    _tree.getOverlappingPairCache()->cleanProxyFromPairs(proxy, &_dispatcher);
    _tree.destroyProxy(proxy, &_dispatcher);
    state.Object.setBroadphaseHandle(nullptr);
}

void PhysicsWorld::WakeBodiesIn(const btVector3& minimum, const btVector3& maximum) {
    for (MoverState* mover : _movers) {
        if (!mover->Object || mover->Object->isActive())
            continue;
        const btBroadphaseProxy& bounds = *mover->Object->getBroadphaseHandle();
        if (TestAabbAgainstAabb2(bounds.m_aabbMin, bounds.m_aabbMax, minimum, maximum))
            mover->MustWake = true;
    }
}

}

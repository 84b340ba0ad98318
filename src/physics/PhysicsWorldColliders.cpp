#include "physics/PhysicsWorld.h"

#include "physics/Poses.h"

namespace Engine {

using Detail::AreNear;
using Detail::ColliderState;
using Detail::IsSolid;
using Detail::MoverState;
using Detail::PlaceOf;
using Detail::Pose;
using Detail::ScaleOf;
using Detail::ToTransform;

namespace {

// The place of an object from one above it, in that one's axes and as large as in the world. It follows from
// the places between them alone, so it stays the same wherever they go together.
Pose PlaceFrom(const SceneNode& above, const Vector3& scaleAbove, const SceneNode& node) {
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

void PhysicsWorld::SwitchOn(ShapeCollider& collider) {
    ColliderState& state = *collider._state;
    state.IsOn = true;
    collider.Transform().Observe(state);
    Renew(collider);
}

void PhysicsWorld::SwitchOff(ShapeCollider& collider) {
    ColliderState& state = *collider._state;
    state.IsOn = false;
    collider.Transform().StopObserving(state);
    SetOwner(state, nullptr);
    TakeObjectOut(state);
    state.Shape = nullptr;
}

void PhysicsWorld::Renew(ShapeCollider& collider) {
    ColliderState& state = *collider._state;
    // The owner's body must not keep the old shape.
    SetOwner(state, nullptr);
    TakeObjectOut(state);
    state.Shape = nullptr;
    SetOwner(state, OwnerFor(collider.Node()));
    Place(state);
}

void PhysicsWorld::RenewColliders(const SceneNode& node) {
    node.VisitTree([this](const SceneNode& each) {
        each.Visit<ShapeCollider>([this](ShapeCollider& collider) {
            if (collider._state->IsOn)
                Renew(collider);
            return false;
        });
        return false;
    });
}

Mover* PhysicsWorld::OwnerFor(const SceneNode& node) {
    for (const SceneNode* each = &node; each; each = each->Parent()) {
        bool hasMover = false;
        Mover* leading = nullptr;
        each->Visit<Mover>([&](Mover& mover) {
            hasMover = hasMover || !mover._state->IsDestroyed;
            if (mover._state->IsLeading)
                leading = &mover;
            return false;
        });
        if (hasMover)
            return leading;
    }
    return nullptr;
}

void PhysicsWorld::SetOwner(ColliderState& state, Mover* owner) {
    if (state.Owner == owner)
        return;
    if (state.Owner) {
        std::erase(state.Owner->_state->Colliders, &state);
        TakeBodyOut(*state.Owner->_state);
    }
    state.Owner = owner;
    if (owner) {
        owner->_state->Colliders.push_back(&state);
        TakeBodyOut(*owner->_state);
    }
}

void PhysicsWorld::Place(ColliderState& state) {
    const Transform& transform = state.Collider.Transform();
    const Vector3 scale = ScaleOf(transform);
    MoverState* const owner = state.Owner ? state.Owner->_state.get() : nullptr;
    if (!state.Shape || !AreNear(scale, state.Scale, 1e-4f * Length(scale))) {
        TakeObjectOut(state);
        if (owner)
            TakeBodyOut(*owner);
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
        const Pose place = PlaceFrom(owner->Mover.Node(), owner->Scale, state.Collider.Node());
        if (!AreNear(place.Position, state.FromOwner.Position, 1e-5f) ||
            !AreNear(place.Rotation, state.FromOwner.Rotation)) {
            state.FromOwner = place;
            TakeBodyOut(*owner);
        }
    }
    PutObject(state);
}

void PhysicsWorld::PutObject(ColliderState& state) {
    if (!state.Shape)
        return;
    Pose pose =
        state.Owner ? state.Owner->_state->Current * state.FromOwner : PlaceOf(state.Collider.Transform());
    pose.Position = pose.ToWorld(state.Shape->Center);
    state.Object.setWorldTransform(ToTransform(pose));
    btVector3 minimum;
    btVector3 maximum;
    state.Shape->Shape->getAabb(state.Object.getWorldTransform(), minimum, maximum);
    const btVector3 margin(gContactBreakingThreshold, gContactBreakingThreshold, gContactBreakingThreshold);
    minimum -= margin;
    maximum += margin;
    const bool isStanding = !state.Owner && IsSolid(state);
    btBroadphaseProxy* const proxy = state.Object.getBroadphaseHandle();
    if (!proxy) {
        ++_newInTree;
        state.Object.setBroadphaseHandle(
            _tree.createProxy(minimum, maximum, state.Shape->Shape->getShapeType(), &state.Object,
                isStanding ? Detail::Standing : Detail::Found, isStanding ? Detail::Free : 0, &_dispatcher));
    } else {
        if (isStanding)
            WakeWhatTouches(proxy->m_aabbMin, proxy->m_aabbMax);
        _tree.setAabb(proxy, minimum, maximum, &_dispatcher);
    }
    if (isStanding)
        WakeWhatTouches(minimum, maximum);
}

void PhysicsWorld::TakeObjectOut(ColliderState& state) {
    btBroadphaseProxy* const proxy = state.Object.getBroadphaseHandle();
    if (!proxy)
        return;
    if (proxy->m_collisionFilterGroup == Detail::Standing)
        WakeWhatTouches(proxy->m_aabbMin, proxy->m_aabbMax);
    _tree.getOverlappingPairCache()->cleanProxyFromPairs(proxy, &_dispatcher);
    _tree.destroyProxy(proxy, &_dispatcher);
    state.Object.setBroadphaseHandle(nullptr);
}

void PhysicsWorld::WakeWhatTouches(const btVector3& minimum, const btVector3& maximum) {
    for (MoverState* mover : _movers) {
        if (!mover->Object || mover->Object->isActive())
            continue;
        const btBroadphaseProxy& bounds = *mover->Object->getBroadphaseHandle();
        if (TestAabbAgainstAabb2(bounds.m_aabbMin, bounds.m_aabbMax, minimum, maximum))
            mover->IsStirred = true;
    }
}

}

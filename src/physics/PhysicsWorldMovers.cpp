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
using Detail::ToBullet;
using Detail::ToTransform;
using Detail::WithoutFrozen;

namespace {

// Below this speed a body may fall asleep.
constexpr float Drowsy = 0.05f;
}

void PhysicsWorld::Switch(Mover& mover, bool isOn, bool isDestroyed) {
    mover._state->IsOn = isOn;
    mover._state->IsDestroyed = isDestroyed;
    const SceneNode& node = mover.Node();
    // A motor comes before a body.
    MoverState* leading = nullptr;
    node.Visit<Mover>([&](Mover& each) {
        MoverState& state = *each._state;
        if (state.IsOn && (!leading || (leading->Body && !state.Body)))
            leading = &state;
        return false;
    });
    node.Visit<Mover>([&](Mover& each) {
        if (each._state->IsLeading && each._state.get() != leading)
            Lead(*each._state, false);
        return false;
    });
    if (leading && !leading->IsLeading)
        Lead(*leading, true);
    RenewColliders(node);
}

void PhysicsWorld::Lead(MoverState& state, bool isLeading) {
    state.IsLeading = isLeading;
    Transform& transform = state.Mover.Transform();
    if (isLeading) {
        transform.Observe(state);
        state.Previous = state.Current = state.Shown = PlaceOf(transform);
        state.Scale = ScaleOf(transform);
        state.IsPlaced = state.IsStirred = true;
        state.IsDisplaced = state.IsLed = false;
        _movers.push_back(&state);
        _areMoversSorted = false;
    } else {
        transform.StopObserving(state);
        TakeBodyOut(state);
        std::erase(_movers, &state);
    }
}

void PhysicsWorld::SortMovers() {
    if (std::exchange(_areMoversSorted, true))
        return;
    for (MoverState* mover : _movers) {
        mover->Depth = 0;
        for (const SceneNode* node = mover->Mover.Node().Parent(); node; node = node->Parent())
            ++mover->Depth;
    }
    std::ranges::sort(
        _movers, {}, [](const MoverState* mover) { return std::pair(mover->Depth, mover->Mover.Id()); });
}

void PhysicsWorld::Rebuild(Mover& mover) {
    mover._state->IsStirred = true;
    TakeBodyOut(*mover._state);
}

MoverState& PhysicsWorld::Ready(const Mover& mover) {
    Update();
    MoverState& state = *mover._state;
    if (state.IsLeading && !state.Object)
        Build(state);
    return state;
}

void PhysicsWorld::StepTo(Mover& mover, const Pose& pose) {
    MoverState& state = *mover._state;
    if (!state.IsLeading)
        return;
    Update();
    state.Current = pose;
    state.IsStirred = true;
    PutColliders(state);
    Show(state, pose);
    KeepObserving();
}

void PhysicsWorld::Update() {
    while (!_movedMovers.empty() || !_movedColliders.empty()) {
        _moversToPlace.swap(_movedMovers);
        for (const Handle<Mover>& mover : _moversToPlace) {
            if (mover && mover->_state->IsLeading)
                TakePlace(*mover->_state);
        }
        _moversToPlace.clear();
        _collidersToPlace.swap(_movedColliders);
        for (const Handle<ShapeCollider>& collider : _collidersToPlace) {
            if (collider && collider->_state->IsOn)
                Place(*collider->_state);
        }
        _collidersToPlace.clear();
    }
}

void PhysicsWorld::TakePlace(MoverState& state) {
    const Transform& transform = state.Mover.Transform();
    const Pose pose = PlaceOf(transform);
    const Vector3 scale = ScaleOf(transform);
    if (!AreNear(scale, state.Scale, 1e-4f * Length(scale))) {
        state.Scale = scale;
        TakeBodyOut(state);
    }
    // What nobody has changed goes on from where it really was, not from where it was shown: so somebody may
    // hold one coordinate in each frame without slowing down the others.
    for (int axis = 0; axis < 3; ++axis) {
        const float place = pose.Position[axis];
        if (std::abs(place - state.Shown.Position[axis]) > 1e-6f * (1 + std::abs(place)))
            state.Previous.Position[axis] = state.Current.Position[axis] = state.Shown.Position[axis] = place;
    }
    if (!AreNear(pose.Rotation, state.Shown.Rotation))
        state.Previous.Rotation = state.Current.Rotation = state.Shown.Rotation = pose.Rotation;
    state.IsPlaced = state.IsStirred = true;
    PutColliders(state);
}

void PhysicsWorld::PutColliders(const MoverState& state) {
    for (ColliderState* collider : state.Colliders)
        PutObject(*collider);
}

void PhysicsWorld::ApplyInertia(MoverState& state) {
    if (!state.Object || !state.Body || state.Body->IsKinematic())
        return;
    // To Bullet, an axis without inertia is one that cannot be turned about.
    state.Object->setMassProps(
        state.Body->Mass(), ToBullet(WithoutFrozen(state.Inertia, state.Body->FrozenRotation())));
    state.Object->updateInertiaTensor();
}

void PhysicsWorld::Build(MoverState& state) {
    const Rigidbody* const body = state.Body;
    const bool isFree = body && !body->IsKinematic();
    std::vector<ColliderState*> solids;
    std::ranges::copy_if(state.Colliders, std::back_inserter(solids),
        [](const ColliderState* each) { return IsSolid(*each); });

    float volume = 0;
    Vector3 weighted(0);
    for (const ColliderState* solid : solids) {
        const Detail::ColliderShape& shape = *solid->Shape;
        volume += shape.Volume;
        weighted += solid->FromOwner.ToWorld(shape.Center + shape.MassCenter) * shape.Volume;
    }
    state.Center = volume > 0 ? weighted / volume : Vector3(0);
    if (body && body->_centerOfMass)
        state.Center = *body->_centerOfMass * state.Scale;

    // The mass is spread evenly over the solids. What it is to turn about other axes than the object's own is
    // left out.
    state.Inertia = Vector3(0);
    for (const ColliderState* solid : isFree ? solids : std::vector<ColliderState*>()) {
        const Detail::ColliderShape& shape = *solid->Shape;
        const float mass = volume > 0 ? body->Mass() * shape.Volume / volume : body->Mass() / solids.size();
        btVector3 own;
        shape.Shape->calculateLocalInertia(mass, own);
        const glm::mat3 axes = glm::mat3_cast(solid->FromOwner.Rotation);
        const Vector3 arm = solid->FromOwner.ToWorld(shape.Center + shape.MassCenter) - state.Center;
        for (int axis = 0; axis < 3; ++axis) {
            for (int part = 0; part < 3; ++part)
                state.Inertia[axis] += axes[part][axis] * axes[part][axis] * own[part];
            state.Inertia[axis] += mass * (LengthSquared(arm) - arm[axis] * arm[axis]);
        }
    }
    if (solids.empty())
        state.Inertia = Vector3(body ? body->Mass() : 1);
    state.Inertia = glm::max(state.Inertia, Vector3(1e-6f));

    auto parts = std::make_unique<btCompoundShape>(solids.size() > 4, static_cast<int>(solids.size()));
    for (const ColliderState* solid : solids) {
        Pose place = solid->FromOwner;
        place.Position = place.ToWorld(solid->Shape->Center) - state.Center;
        parts->addChildShape(ToTransform(place), solid->Shape->Shape.get());
    }
    state.Parts = std::move(parts);

    btRigidBody::btRigidBodyConstructionInfo made(isFree ? body->Mass() : 0, nullptr, state.Parts.get());
    made.m_startWorldTransform = ToTransform(state.CenterOf(state.Current));
    made.m_linearSleepingThreshold = made.m_angularSleepingThreshold = Drowsy;
    state.Object = std::make_unique<btRigidBody>(made);
    btRigidBody& object = *state.Object;
    object.setFlags(BT_DISABLE_WORLD_GRAVITY);
    int flags = object.getCollisionFlags() | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    if (!isFree)
        flags = (flags & ~btCollisionObject::CF_STATIC_OBJECT) | btCollisionObject::CF_KINEMATIC_OBJECT;
    object.setCollisionFlags(flags);
    ApplyInertia(state);
    const int others = isFree ? Detail::Standing | Detail::Free | Detail::Driven : Detail::Free;
    _bodies.addRigidBody(
        &object, isFree ? Detail::Free : Detail::Driven, body && !body->Collides() ? 0 : others);
    state.IsPlaced = false;
    state.IsStirred = true;
}

void PhysicsWorld::TakeBodyOut(MoverState& state) {
    if (!state.Object)
        return;
    for (HingeJoint* joint : _joints) {
        btHingeConstraint* const constraint = joint->_state->Constraint.get();
        if (constraint && (&constraint->getRigidBodyA() == state.Object.get() ||
                              &constraint->getRigidBodyB() == state.Object.get())) {
            _bodies.removeConstraint(constraint);
            joint->_state->Constraint = nullptr;
        }
    }
    const btBroadphaseProxy& bounds = *state.Object->getBroadphaseHandle();
    WakeWhatTouches(bounds.m_aabbMin, bounds.m_aabbMax);
    _bodies.removeRigidBody(state.Object.get());
    state.Object = nullptr;
    state.Parts = nullptr;
}

}

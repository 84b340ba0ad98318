/*
 * Decides which mover of a node moves its object and keeps that mover's Bullet body in line with
 * the scene. Activation only enters the mover in _movers; CreateBody builds the body later, when a
 * step or UpToDateState needs it, and RemoveBody drops it when its input changes. PrepareBody
 * reads Previous and Current as the start and end of a step, while Shown is what outside changes
 * are compared with. Those changes wait in _movedMovers and _movedColliders until SyncTransforms
 * reads them, so code that uses a pose or body syncs first.
 */
#include "physics/PhysicsWorld.h"

#include "physics/Poses.h"

namespace Engine {

using Detail::AreNear;
using Detail::ColliderState;
using Detail::IsSolid;
using Detail::MoverState;
using Detail::Pose;
using Detail::ToBullet;
using Detail::ToTransform;
using Detail::WithoutFrozen;
using Detail::WorldPose;
using Detail::WorldScaleOf;

namespace {

// Slower bodies may fall asleep.
constexpr float SleepSpeed = 0.05f;
}

// Of the movers that are on, the first motor wins, or the first body if no motor is on. With a
// body followed by two motors, the first of the motors becomes active.
void PhysicsWorld::SetMoverState(Mover& mover, bool isOn, bool isDestroyed) {
    mover._state->IsOn = isOn;
    mover._state->IsDestroyed = isDestroyed;
    const SceneNode& node = mover.Node();
    // A motor takes precedence over a body.
    MoverState* active = nullptr;
    node.Visit<Mover>([&](Mover& each) {
        MoverState& state = *each._state;
        if (state.IsOn && (!active || (active->Body && !state.Body)))
            active = &state;
        return false;
    });
    // The old mover is released before the new one starts, so that the two are not in _movers
    // together.
    node.Visit<Mover>([&](Mover& each) {
        if (each._state->MovesObject && each._state.get() != active)
            SetMovesObject(*each._state, false);
        return false;
    });
    if (active && !active->MovesObject)
        SetMovesObject(*active, true);
    RebuildColliders(node);
}

void PhysicsWorld::SetMovesObject(MoverState& state, bool movesObject) {
    state.MovesObject = movesObject;
    Transform& transform = state.Mover.Transform();
    if (movesObject) {
        transform.Observe(state);
        // Three equal poses leave no motion from an earlier activation, which PrepareBody could
        // otherwise turn into a velocity.
        state.Previous = state.Current = state.Shown = WorldPose(transform);
        state.Scale = WorldScaleOf(transform);
        state.IsObjectStale = state.MustWake = true;
        state.WasMovedByParent = state.HasTarget = false;
        _movers.push_back(&state);
        _areMoversSorted = false;
    } else {
        transform.StopObserving(state);
        RemoveBody(state);
        // Erasing keeps the order of the rest, so the list needs no new sorting.
        std::erase(_movers, &state);
    }
}

// Puts parents before their children; Id settles equal depths, so the order does not depend on
// when movers were activated. A root has depth 0, its grandchild 2. Depths are counted again only
// after the list was marked as unsorted.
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

// Only drops the body. The next CreateMissingBodies or UpToDateState builds the new one, so
// several changes in a row cost one rebuild.
void PhysicsWorld::RebuildBody(Mover& mover) {
    mover._state->MustWake = true;
    RemoveBody(*mover._state);
}

MoverState& PhysicsWorld::UpToDateState(const Mover& mover) {
    // Comes first because a changed scale removes the body, which the check below then replaces.
    SyncTransforms();
    MoverState& state = *mover._state;
    if (state.MovesObject && !state.Object)
        CreateBody(state);
    return state;
}

void PhysicsWorld::StepTo(Mover& mover, const Pose& pose) {
    MoverState& state = *mover._state;
    if (!state.MovesObject)
        return;
    // Reads waiting changes before Current is set; read later, they could overwrite the new pose.
    // Previous is left alone, so a motor's way to the pose counts as motion and gives its body a
    // velocity.
    SyncTransforms();
    state.Current = pose;
    state.MustWake = true;
    MoveColliders(state);
    Show(state, pose);
    KeepObserving();
}

void PhysicsWorld::SyncTransforms() {
    // Each list is swapped out before it is walked, so entries added meanwhile go to the other
    // list and are handled in the next round. Handles may have become empty since they were
    // queued.
    while (!_movedMovers.empty() || !_movedColliders.empty()) {
        _moversToPlace.swap(_movedMovers);
        for (const Handle<Mover>& mover : _moversToPlace) {
            if (mover && mover->_state->MovesObject)
                ReadTransform(*mover->_state);
        }
        _moversToPlace.clear();
        _collidersToPlace.swap(_movedColliders);
        for (const Handle<ShapeCollider>& collider : _collidersToPlace) {
            if (collider && collider->_state->IsOn)
                UpdatePlacement(*collider->_state);
        }
        _collidersToPlace.clear();
    }
}

// Takes over a place set from outside. As Previous and Current both get it, the change is a jump
// without velocity, unlike StepTo.
void PhysicsWorld::ReadTransform(MoverState& state) {
    const Transform& transform = state.Mover.Transform();
    const Pose pose = WorldPose(transform);
    const Vector3 scale = WorldScaleOf(transform);
    // The tolerance grows with the scale: about 0.00017 for a scale of (1, 1, 1). The body has to
    // go because its centre of mass and shapes were made for the old scale.
    if (!AreNear(scale, state.Scale, 1e-4f * Length(scale))) {
        state.Scale = scale;
        RemoveBody(state);
    }
    // An unchanged coordinate continues from its real value, not from the shown one. So callers may fix one
    // coordinate in each frame without slowing down the others.
    for (int axis = 0; axis < 3; ++axis) {
        const float place = pose.Position[axis];
        // With Shown.x = 5 and Current.x = 5.2, a caller that changes only y leaves x at 5.2. The
        // tolerance is relative too: 0.0001 at a place of 99.
        if (std::abs(place - state.Shown.Position[axis]) > 1e-6f * (1 + std::abs(place)))
            state.Previous.Position[axis] = state.Current.Position[axis] = state.Shown.Position[axis] = place;
    }
    if (!AreNear(pose.Rotation, state.Shown.Rotation))
        state.Previous.Rotation = state.Current.Rotation = state.Shown.Rotation = pose.Rotation;
    state.IsObjectStale = state.MustWake = true;
    MoveColliders(state);
}

void PhysicsWorld::MoveColliders(const MoverState& state) {
    for (ColliderState* collider : state.Colliders)
        UpdateObject(*collider);
}

void PhysicsWorld::ApplyInertia(MoverState& state) {
    if (!state.Object || !state.Body || state.Body->IsKinematic())
        return;
    // For Bullet, an inertia of 0 means that the body cannot turn about the axis.
    state.Object->setMassProps(
        state.Body->Mass(), ToBullet(WithoutFrozen(state.Inertia, state.Body->FrozenRotation())));
    // setMassProps changes only the inertia in the body's own axes; this carries it over to the
    // world.
    state.Object->updateInertiaTensor();
}

void PhysicsWorld::CreateBody(MoverState& state) {
    const Rigidbody* const body = state.Body;
    const bool isFree = body && !body->IsKinematic();
    std::vector<ColliderState*> solids;
    std::ranges::copy_if(state.Colliders, std::back_inserter(solids),
        [](const ColliderState* each) { return IsSolid(*each); });

    // The centre of mass is the mean of the solids' centres, weighted by volume: volumes 1 and 3
    // at x = 0 and x = 4 give x = 3. Without volume it is the object's origin.
    float volume = 0;
    Vector3 weighted(0);
    for (const ColliderState* solid : solids) {
        const Detail::ColliderShape& shape = *solid->Shape;
        volume += shape.Volume;
        weighted += solid->PoseInOwner.ToWorld(shape.Center + shape.MassCenter) * shape.Volume;
    }
    state.CenterOfMass = volume > 0 ? weighted / volume : Vector3(0);
    // A centre that was set is in object space, whereas state.CenterOfMass includes the scale.
    if (body && body->_centerOfMass)
        state.CenterOfMass = *body->_centerOfMass * state.Scale;

    // The mass is spread evenly over the volume of the solid colliders. Products of inertia are ignored.
    state.Inertia = Vector3(0);
    for (const ColliderState* solid : isFree ? solids : std::vector<ColliderState*>()) {
        const Detail::ColliderShape& shape = *solid->Shape;
        const float mass = volume > 0 ? body->Mass() * shape.Volume / volume : body->Mass() / solids.size();
        btVector3 own;
        shape.Shape->calculateLocalInertia(mass, own);
        const glm::mat3 axes = glm::mat3_cast(solid->PoseInOwner.Rotation);
        const Vector3 arm = solid->PoseInOwner.ToWorld(shape.Center + shape.MassCenter) - state.CenterOfMass;
        for (int axis = 0; axis < 3; ++axis) {
            // Turns the collider's own inertia into the object's axes, keeping only the diagonal.
            for (int part = 0; part < 3; ++part)
                state.Inertia[axis] += axes[part][axis] * axes[part][axis] * own[part];
            // The parallel axis theorem: a mass of 3 at an arm of (2, 0, 0) adds (0, 12, 12).
            state.Inertia[axis] += mass * (LengthSquared(arm) - arm[axis] * arm[axis]);
        }
    }
    if (solids.empty())
        state.Inertia = Vector3(body ? body->Mass() : 1);
    // Keeps tiny shapes above 0, which would lock the axis.
    state.Inertia = glm::max(state.Inertia, Vector3(1e-6f));

    auto parts = std::make_unique<btCompoundShape>(solids.size() > 4, static_cast<int>(solids.size()));
    for (const ColliderState* solid : solids) {
        Pose place = solid->PoseInOwner;
        // Bullet places a body by its centre of mass, so the parts are shifted to have it at their
        // origin. The compound only points to the shapes; the colliders own them.
        place.Position = place.ToWorld(solid->Shape->Center) - state.CenterOfMass;
        parts->addChildShape(ToTransform(place), solid->Shape->Shape.get());
    }
    state.Shape = std::move(parts);

    btRigidBody::btRigidBodyConstructionInfo made(isFree ? body->Mass() : 0, nullptr, state.Shape.get());
    made.m_startWorldTransform = ToTransform(state.CenterOf(state.Current));
    made.m_linearSleepingThreshold = made.m_angularSleepingThreshold = SleepSpeed;
    state.Object = std::make_unique<btRigidBody>(made);
    btRigidBody& object = *state.Object;
    // PrepareBody adds gravity as a force, so Bullet must not add its own.
    object.setFlags(BT_DISABLE_WORLD_GRAVITY);
    int flags = object.getCollisionFlags() | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    // A mass of 0 makes Bullet mark the body as static, but motors and kinematic bodies do move.
    if (!isFree)
        flags = (flags & ~btCollisionObject::CF_STATIC_OBJECT) | btCollisionObject::CF_KINEMATIC_OBJECT;
    object.setCollisionFlags(flags);
    ApplyInertia(state);
    // Bodies that are not free meet only dynamic ones. A mask of 0 keeps a body in the world
    // without collisions.
    const int others = isFree ? Detail::Static | Detail::Dynamic | Detail::Kinematic : Detail::Dynamic;
    _bodies.addRigidBody(
        &object, isFree ? Detail::Dynamic : Detail::Kinematic, body && !body->Collides() ? 0 : others);
    state.IsObjectStale = false;
    state.MustWake = true;
}

void PhysicsWorld::RemoveBody(MoverState& state) {
    if (!state.Object)
        return;
    // Constraints hold references to their bodies, so they go first. CreateMissingBodies later
    // calls CreateConstraint for the joints.
    for (HingeJoint* joint : _joints) {
        btHingeConstraint* const constraint = joint->_state->Constraint.get();
        if (constraint && (&constraint->getRigidBodyA() == state.Object.get() ||
                              &constraint->getRigidBodyB() == state.Object.get())) {
            _bodies.removeConstraint(constraint);
            joint->_state->Constraint = nullptr;
        }
    }
    // Wakes the neighbours, since what rested on this body may now fall. The bounds belong to the
    // broadphase entry, which is lost on removal.
    const btBroadphaseProxy& bounds = *state.Object->getBroadphaseHandle();
    WakeBodiesIn(bounds.m_aabbMin, bounds.m_aabbMax);
    _bodies.removeRigidBody(state.Object.get());
    // The body points to the shape, so it is destroyed before it.
    state.Object = nullptr;
    state.Shape = nullptr;
}

}

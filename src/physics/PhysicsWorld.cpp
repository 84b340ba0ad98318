#include "physics/PhysicsWorld.h"

#include "physics/Poses.h"

namespace Engine {

using Detail::ColliderState;
using Detail::MoverState;
using Detail::Pose;
using Detail::ToBullet;
using Detail::WithoutFrozen;
using Detail::WorldPose;

void ColliderState::OnPlaceChanged() {
    auto& world = Part<PhysicsWorld>();
    (world._isShowing ? world._carriedColliders : world._movedColliders).emplace_back(Collider);
}

void MoverState::OnPlaceChanged() {
    auto& world = Part<PhysicsWorld>();
    if (world._isShowing)
        WasMovedByParent = true;
    else
        world._movedMovers.emplace_back(Mover);
}

Vector3 MoverState::AngularVelocityChange(const Vector3& impulse) const {
    const Vector3 local = Inverse(Current.Rotation) * impulse / Inertia;
    return Current.Rotation * (Body ? WithoutFrozen(local, Body->FrozenRotation()) : Vector3(0));
}

PhysicsWorld::PhysicsWorld() {
    gContactAddedCallback = &PhysicsWorld::OnContact;
    // Sleeping bodies keep their bounds, and ReadResult stops fast bodies at obstacles.
    _bodies.setForceUpdateAllAabbs(false);
    _bodies.getDispatchInfo().m_useContinuous = false;
    // Overlapping bodies are separated without gaining speed.
    _bodies.getSolverInfo().m_splitImpulsePenetrationThreshold = 0;
    // Otherwise each step would rebalance a part of the tree; BalanceTree does that instead.
    _tree.m_fupdates = 0;
}

PhysicsWorld::~PhysicsWorld() = default;

// --- Joints ---

void PhysicsWorld::Add(HingeJoint& joint) {
    joint._state->IsSet = false;
    _joints.push_back(&joint);
}

void PhysicsWorld::Remove(HingeJoint& joint) {
    if (const auto constraint = std::move(joint._state->Constraint)) {
        _bodies.removeConstraint(constraint.get());
        constraint->getRigidBodyA().activate(true);
        constraint->getRigidBodyB().activate(true);
    }
    std::erase(_joints, &joint);
}

void PhysicsWorld::CreateConstraint(HingeJoint& joint) {
    HingeJoint::State& state = *joint._state;
    const Handle<Rigidbody> body = joint.Get<Rigidbody>();
    const Handle<Rigidbody> other = joint._connectedBody;
    if (state.Constraint || !body || !other || !body->_state->Object || !other->_state->Object)
        return;
    const MoverState& first = *body->_state;
    const MoverState& second = *other->_state;
    if (!std::exchange(state.IsSet, true)) {
        const Quaternion toSecond = Inverse(second.Current.Rotation);
        state.Axis = Normalized(joint._axis);
        state.OtherAxis = toSecond * (first.Current.Rotation * state.Axis);
        state.OtherPoint = toSecond * (first.Current.Position - second.Current.Position);
    }
    state.Constraint = std::make_unique<btHingeConstraint>(*first.Object, *second.Object,
        ToBullet(-first.CenterOfMass), ToBullet(state.OtherPoint - second.CenterOfMass), ToBullet(state.Axis),
        ToBullet(state.OtherAxis));
    _bodies.addConstraint(state.Constraint.get(), true);
}

// --- Display ---

void PhysicsWorld::Show(MoverState& state, const Pose& pose) {
    _isShowing = true;
    Transform& transform = state.Mover.Transform();
    transform.SetPlacement(pose.Position, pose.Rotation);
    _isShowing = false;
    // Reading the matrix makes the transform report the next change, which comes from outside this class.
    transform.WorldMatrix();
    state.Shown = pose;
    state.WasMovedByParent = false;
}

void PhysicsWorld::KeepObserving() {
    for (const Handle<ShapeCollider>& collider : _carriedColliders) {
        if (collider)
            collider->Transform().WorldMatrix();
    }
    _carriedColliders.clear();
}

void PhysicsWorld::ShowPoses(float part) {
    SyncTransforms();
    SortMovers();
    for (MoverState* mover : _movers) {
        MoverState& state = *mover;
        if (state.Body && state.Body->IsKinematic() && !state.HasTarget) {
            // A kinematic body without a target is not interpolated: it only follows a mover above it.
            if (!std::exchange(state.WasMovedByParent, false))
                continue;
            const Pose pose = WorldPose(state.Mover.Transform());
            state.Shown = pose;
            if (part == 1) {
                state.Previous = state.Current = pose;
                state.MustWake = true;
                MoveColliders(state);
            }
            continue;
        }
        Pose pose = state.Current;
        if (part < 1 && state.Previous != state.Current) {
            // The centre of mass moves in a straight line while the object turns about it.
            const Pose from = state.CenterOf(state.Previous);
            const Pose to = state.CenterOf(state.Current);
            pose = state.PoseOf(
                {Lerp(from.Position, to.Position, part), Slerp(from.Rotation, to.Rotation, part)});
        }
        if (state.WasMovedByParent || pose != state.Shown)
            Show(state, pose);
    }
    KeepObserving();
}

}

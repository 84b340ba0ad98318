/*
 * Runs a physics step: motors first choose their poses, then MoveBodies hands poses, velocities
 * and forces to Bullet, lets it step and reads the results back. BeginStep makes the last Current
 * the new Previous, and the difference between them becomes the velocity of movers that Bullet
 * does not push. For dynamic bodies the Rigidbody's own velocity fields lead: PrepareBody writes
 * them to Bullet and ReadResult fetches them again. Bullet works with the pose of the centre of
 * mass, so CenterOf and PoseOf convert on the way in and out. OnContact adjusts contact points and
 * records touches.
 */
#include "physics/PhysicsWorld.h"

#include "engine/core/FrameClock.h"
#include "engine/core/Log.h"
#include "physics/Poses.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

namespace Engine {

using Detail::ColliderState;
using Detail::FromBullet;
using Detail::IsSolid;
using Detail::MoverState;
using Detail::Pose;
using Detail::ToBullet;
using Detail::ToTransform;
using Detail::WithoutFrozen;

namespace {

// Surfaces that are nearer than this count as touching.
constexpr float ContactDistance = 0.005f;
// A fast body stops this deep inside an obstacle, so that Bullet detects the contact.
constexpr float LargestOverlap = 0.002f;
// Bullet limits the rotation of a body in a step to about this angle, in radians.
constexpr float LargestBulletTurn = 0.7f;

// The rotation between two poses: its axis times the angle in radians.
Vector3 RotationVectorBetween(const Quaternion& from, const Quaternion& to) {
    Quaternion turn = to * Inverse(from);
    // A quaternion and its negative are the same rotation; a positive w selects the shorter way,
    // so 270 degrees become -90.
    if (turn.w < 0)
        turn = -turn;
    const Vector3 axis(turn.x, turn.y, turn.z);
    const float sine = Length(axis);
    // The vector part has the length of the sine of half the angle. For 90 degrees about y, sine
    // and w are 0.707 and the result is (0, 1.571, 0). Near 0 the angle is about twice the sine,
    // which avoids dividing by 0.
    return sine < 1e-7f ? axis * 2.0f : axis * (2 * std::atan2(sine, turn.w) / sine);
}

ColliderState* ColliderOf(const btCollisionObjectWrapper* wrapper) {
    // The shapes of triangles and of parts of a body have parents; the collider is found on one of them.
    for (; wrapper; wrapper = wrapper->m_parent) {
        if (void* state = wrapper->getCollisionShape()->getUserPointer())
            return static_cast<ColliderState*>(state);
    }
    return nullptr;
}

}

void PhysicsWorld::BalanceTree() {
    // Bullet has one tree for moving and new objects, and one for resting ones, to which it adds objects one
    // by one. After many additions that tree is unbalanced.
    btDbvt& resting = _tree.m_sets[1];
    // Rebuilding is costly, so it waits until additions exceed half of the resting tree: 501 for
    // 1000 leaves. They must also outnumber the leaves of the first tree, where new objects may
    // still be.
    if (_newInTree > resting.m_leaves / 2 && _newInTree > _tree.m_sets[0].m_leaves) {
        resting.optimizeTopDown();
        _newInTree = 0;
    }
}

void PhysicsWorld::BeginStep() {
    BalanceTree();
    ShowPoses(1);
    // Comes before motors and targets change Current, so that Previous holds the start of the
    // step.
    for (MoverState* mover : _movers)
        mover->Previous = mover->Current;
}

void PhysicsWorld::RunMotors() {
    SortMovers();
    // OnMotorStep may add, switch off or destroy movers, so the loop runs over handles instead of
    // _movers and checks each motor again just before its turn.
    std::vector<Handle<Mover>> motors;
    for (const MoverState* mover : _movers) {
        if (!mover->Body)
            motors.emplace_back(mover->Mover);
    }
    for (const Handle<Mover>& motor : motors) {
        if (motor && motor->_state->MovesObject && motor->HasStarted())
            Log::Guard([&] { motor->OnMotorStep(); }, motor.Get());
    }
}

void PhysicsWorld::CreateMissingBodies() {
    SyncTransforms();
    SortMovers();
    for (MoverState* mover : _movers) {
        if (!mover->Object)
            CreateBody(*mover);
    }
    // Joints come after the bodies, because a constraint refers to bodies that must exist.
    for (HingeJoint* joint : _joints)
        CreateConstraint(*joint);
}

void PhysicsWorld::MoveBodies() {
    const float seconds = Clock::StepLength();
    CreateMissingBodies();
    BodiesWillMove.ForEach([](auto&& call) { Log::Guard(call); });
    // The callbacks may have changed scales, masses or movers and so removed bodies. PrepareBody
    // uses state.Object without a check, hence the second round.
    CreateMissingBodies();
    for (MoverState* mover : _movers)
        PrepareBody(*mover, seconds);
    _bodies.Step(seconds);
    for (MoverState* mover : _movers)
        ReadResult(*mover, seconds);
    ShowPoses(1);
}

void PhysicsWorld::PrepareBody(MoverState& state, float seconds) {
    btRigidBody& object = *state.Object;
    Rigidbody* const body = state.Body;
    if (body) {
        const bool hasTarget = body->_nextPosition || body->_nextRotation;
        // Turns about the centre of mass, which moves the object's origin. With the centre at x =
        // 1 and the origin at 0, half a turn about y puts the origin at x = 2. The position
        // therefore comes second and has the last word.
        if (const auto rotation = std::exchange(body->_nextRotation, std::nullopt))
            state.Current = state.PoseOf({state.CenterOf(state.Current).Position, *rotation});
        if (const auto position = std::exchange(body->_nextPosition, std::nullopt))
            state.Current.Position = *position;
        state.IsObjectStale = state.IsObjectStale || hasTarget;
        // Tells ReadResult that a kinematic body's colliders still have to follow; StepTo and
        // ReadTransform move them at once.
        state.HasTarget = hasTarget;
    }
    const bool mustWake = std::exchange(state.MustWake, false);
    if (!body || body->IsKinematic()) {
        // The body moves from its previous pose to the current one while the other bodies move.
        const Pose from = state.CenterOf(state.Previous);
        const Pose to = state.CenterOf(state.Current);
        // In a step of 0.02 seconds, a way of 0.1 gives a speed of 5, with which the body pushes
        // others.
        const Vector3 velocity = (to.Position - from.Position) / seconds;
        const Vector3 turning = RotationVectorBetween(from.Rotation, to.Rotation) / seconds;
        object.setCenterOfMassTransform(ToTransform(from));
        object.setLinearVelocity(ToBullet(velocity));
        object.setAngularVelocity(ToBullet(turning));
        // A mover that did not change is put to sleep, so that it does not keep the bodies resting
        // on it awake.
        object.forceActivationState(mustWake ? ACTIVE_TAG : ISLAND_SLEEPING);
        if (mustWake) {
            _bodies.updateSingleAabb(&object);
            // Wakes both bodies of each existing constraint, whether or not this mover is one of
            // them.
            for (const HingeJoint* joint : _joints) {
                if (const auto& constraint = joint->_state->Constraint) {
                    constraint->getRigidBodyA().activate();
                    constraint->getRigidBodyB().activate();
                }
            }
        }
        if (body) {
            body->_velocity = velocity;
            body->_angularVelocity = turning;
        }
        return;
    }
    // Bullet's own pose stays in place unless the pose was changed from outside.
    if (std::exchange(state.IsObjectStale, false))
        object.setCenterOfMassTransform(ToTransform(state.CenterOf(state.Current)));
    if (mustWake)
        object.activate(true);
    // Forces last for one step, so they are cleared even if the body sleeps and the method returns
    // below.
    const Vector3 force = std::exchange(body->_force, Vector3(0));
    const Vector3 torque = std::exchange(body->_torque, Vector3(0));
    if (!object.isActive())
        return;
    // A damping of 2 leaves 0.96 of the speed after 0.02 seconds. A damping of 60 would give -0.2
    // and reverse the motion, hence the limit of 0.
    const auto left = [seconds](float damping) { return std::max(1 - damping * seconds, 0.0f); };
    const Quaternion& rotation = state.Current.Rotation;
    // Frozen axes are the body's own, so the velocity is turned into its space, stripped and
    // turned back.
    const Vector3 turning =
        rotation * WithoutFrozen(Inverse(rotation) * body->_angularVelocity, body->_frozenRotation);
    object.setLinearVelocity(ToBullet(body->_velocity * left(body->_damping)));
    object.setAngularVelocity(
        ToBullet(ClampLength(turning * left(body->_angularDamping), HighestTurningSpeed)));
    // Bullet divides forces by the mass; multiplying gravity by it makes all bodies fall alike.
    object.applyCentralForce(ToBullet(force + (body->_hasGravity ? Gravity * body->_mass : Vector3(0))));
    object.applyTorque(ToBullet(torque));
}

void PhysicsWorld::ReadResult(MoverState& state, float seconds) {
    btRigidBody& object = *state.Object;
    Rigidbody* const body = state.Body;
    if (!body || body->IsKinematic()) {
        // Puts the body exactly at its goal, whatever rounding the step brought.
        object.setCenterOfMassTransform(ToTransform(state.CenterOf(state.Current)));
        if (body && state.HasTarget)
            MoveColliders(state);
        return;
    }
    // Read before the check for sleep, so a body that has just fallen asleep does not keep its old
    // velocity.
    body->_velocity = FromBullet(object.getLinearVelocity());
    body->_angularVelocity = ClampLength(FromBullet(object.getAngularVelocity()), HighestTurningSpeed);
    if (!object.isActive())
        return;
    const Pose start = state.CenterOf(state.Current);
    Pose end{FromBullet(object.getWorldTransform().getOrigin()),
        Normalized(FromBullet(object.getWorldTransform().getRotation()))};
    // At 50 radians a second and a step of 0.02 seconds, the turn is 1 radian, more than Bullet
    // would carry out. The rotation is then computed here from the start of the step.
    const float turn = Length(body->_angularVelocity) * seconds;
    const bool isFastTurn = turn > LargestBulletTurn;
    if (isFastTurn)
        end.Rotation = AngleAxis(turn * RadiansToDegrees, body->_angularVelocity) * start.Rotation;
    const Vector3 reached = body->_detection == CollisionDetection::Continuous
                                ? StopAtObstacle(state, start.Position, end.Position)
                                : end.Position;
    // StopAtObstacle returns the end itself if nothing is in the way, so the exact comparison
    // finds real stops only.
    if (isFastTurn || reached != end.Position) {
        end.Position = reached;
        object.setCenterOfMassTransform(ToTransform(end));
    }
    state.Current = state.PoseOf(end);
    MoveColliders(state);
}

// Returns where the centre of mass may go on its way between the two points. The sphere's size
// comes from the smallest half extent of the body's bounds.
Vector3 PhysicsWorld::StopAtObstacle(const MoverState& state, const Vector3& from, const Vector3& to) const {
    btVector3 minimum;
    btVector3 maximum;
    state.Shape->getAabb(btTransform::getIdentity(), minimum, maximum);
    const btVector3 size = (maximum - minimum) * 0.5f;
    const float radius = std::min({size.x(), size.y(), size.z()});
    const float length = Distance(from, to);
    // So short a way cannot skip an obstacle. The check also rules out a length of 0, by which the
    // direction would be divided.
    if (length < radius * 0.5f || radius <= 0)
        return to;
    // Sweeps a sphere inside the body. It is a little smaller than the body, so that the surface on which the
    // body rolls is no obstacle.
    const btSphereShape ball(radius * 0.9f);
    const Detail::Probe probe{ball, btTransform(btQuaternion::getIdentity(), ToBullet(from))};
    const btVector3 direction = ToBullet((to - from) / length);
    ball.getAabb(probe.Place, minimum, maximum);
    float distance = length;
    VisitSweep(minimum, maximum, direction, length, [&](const ColliderState& other) {
        const btRigidBody* const body = other.Owner ? other.Owner->_state->Object.get() : nullptr;
        // Skips triggers, the body itself, bodies with a collision mask of 0 and those that Bullet
        // excludes for this body, as joints can do.
        if (!IsSolid(other) || body == state.Object.get() ||
            (body && (!body->getBroadphaseHandle()->m_collisionFilterMask ||
                         !state.Object->checkCollideWith(body))))
            return;
        // The cast reaches only to the nearest stop so far, so later hits can only shorten the
        // way.
        const auto hit =
            probe.Cast(direction, distance, *other.Shape->Shape, other.Object.getWorldTransform());
        if (hit) {
            // The ball is smaller than the body by a tenth of the radius, so the stop is moved
            // back. With a radius of 0.5 and a head-on hit at 3, this gives 3 - 0.048 = 2.952. At
            // a slant the gap along the way is longer; the limit of 0.2 keeps it to five times as
            // much.
            const float approach = std::max(-direction.dot(hit->Normal), 0.2f);
            distance = std::max(hit->Distance - (radius * 0.1f - LargestOverlap) / approach, 0.0f);
        }
    });
    return distance < length ? from + FromBullet(direction) * distance : to;
}

bool PhysicsWorld::OnContact(btManifoldPoint& point, const btCollisionObjectWrapper* first, int firstPart,
    int firstIndex, const btCollisionObjectWrapper* second, int secondPart, int secondIndex) {
    (void)firstPart;
    (void)firstIndex;
    // A copy, because the adjustment below may overwrite the normal in the point.
    const btVector3 normal = point.m_normalWorldOnB;
    btAdjustInternalEdgeContacts(point, second, first, secondPart, secondIndex);
    // A normal that turns by less than about 2.6 degrees counts as unchanged.
    if (normal.dot(point.m_normalWorldOnB) < 0.999f) {
        // The contact belongs to the neighbouring triangle. Bullet would correct the normal but not the
        // point, and a rolling ball would stumble. A distance of 1 makes Bullet drop the contact.
        const btTransform& place = second->getCollisionObject()->getWorldTransform();
        point.m_distance1 = 1;
        // Bullet computes the distance again from both points. Placing B one normal away from A
        // makes that result 1 as well.
        point.m_localPointB = place.invXform(point.getPositionWorldOnA() - point.m_normalWorldOnB);
        return true;
    }
    const ColliderState* const a = ColliderOf(first);
    const ColliderState* const b = ColliderOf(second);
    if (!a || !b)
        return false;
    const Ref<PhysicsMaterial>& one = a->Collider.Material();
    const Ref<PhysicsMaterial>& other = b->Collider.Material();
    const auto friction = [](const auto& material) {
        return material ? material->_friction : PhysicsMaterial::UsualFriction;
    };
    const auto bounciness = [](const auto& material) { return material ? material->_bounciness : 0; };
    // Friction is the mean, so 0.2 and 0.6 give 0.4; the bouncier surface decides the rebound.
    // Without a material, the usual friction and no bounce apply.
    point.m_combinedFriction = (friction(one) + friction(other)) / 2;
    point.m_combinedRestitution = std::max(bounciness(one), bounciness(other));
    // Bullet also keeps points of surfaces that are still slightly apart; those do not count as
    // touches.
    if (point.getDistance() <= ContactDistance)
        Part<PhysicsWorld>()._touches.Add(a->Collider, b->Collider);
    return true;
}

}

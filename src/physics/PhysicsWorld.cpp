#include "physics/PhysicsWorld.h"

#include "engine/core/FrameClock.h"
#include "engine/core/Log.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

namespace Engine {

using Detail::ColliderState;
using Detail::FromBullet;
using Detail::MoverState;
using Detail::Pose;
using Detail::ToBullet;

namespace {

// What runs into what. Colliders of a mover do not by themselves: its body does. They, and triggers, are in
// the tree only to be found.
enum Group { Standing = 1, Free = 2, Driven = 4, Found = 8 };

// Surfaces nearer than this count as having met.
constexpr float Meeting = 0.005f;
// So far a fast body gets into an obstacle, or Bullet would not see that they touch.
constexpr float Overlap = 0.002f;
// Below this speed a body may fall asleep.
constexpr float Drowsy = 0.05f;
// Bullet turns a body by no more than this in a step, in radians.
constexpr float LargestTurn = 0.7f;

btTransform ToTransform(const Pose& pose) {
    return btTransform(ToBullet(pose.Rotation), ToBullet(pose.Position));
}

Pose PlaceOf(const Transform& transform) {
    return {transform.Position(), transform.Rotation()};
}

// How large the object is in the world along its own axes; below zero where it is mirrored.
Vector3 ScaleOf(const Transform& transform) {
    const glm::mat3 world(transform.WorldMatrix());
    const glm::mat3 axes = glm::mat3_cast(transform.Rotation());
    Vector3 scale = transform.WorldScale();
    for (int axis = 0; axis < 3; ++axis)
        scale[axis] = std::copysign(scale[axis], Dot(world[axis], axes[axis]));
    return scale;
}

bool AreNear(const Vector3& a, const Vector3& b, float tolerance) {
    const Vector3 difference = glm::abs(a - b);
    return std::max({difference.x, difference.y, difference.z}) <= tolerance;
}

bool AreNear(const Quaternion& a, const Quaternion& b) {
    return 1 - std::abs(glm::dot(a, b)) < 1e-9f || std::max({std::abs(a.x - b.x), std::abs(a.y - b.y),
                                                       std::abs(a.z - b.z), std::abs(a.w - b.w)}) < 2e-6f;
}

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

// How fast something turns that gets from one rotation to another in a second.
Vector3 TurnBetween(const Quaternion& from, const Quaternion& to) {
    Quaternion turn = to * Inverse(from);
    if (turn.w < 0)
        turn = -turn;
    const Vector3 axis(turn.x, turn.y, turn.z);
    const float sine = Length(axis);
    return sine < 1e-7f ? axis * 2.0f : axis * (2 * std::atan2(sine, turn.w) / sine);
}

Vector3 WithoutFrozen(const Vector3& vector, const FrozenAxes& frozen) {
    return {frozen.X ? 0 : vector.x, frozen.Y ? 0 : vector.y, frozen.Z ? 0 : vector.z};
}

bool IsSolid(const ColliderState& state) {
    return state.Shape && !state.Collider.IsTrigger();
}

ColliderState* ColliderOf(const btCollisionObjectWrapper* wrapper) {
    // A triangle lies in a mesh, and what is part of a body in the body.
    for (; wrapper; wrapper = wrapper->m_parent) {
        if (void* state = wrapper->getCollisionShape()->getUserPointer())
            return static_cast<ColliderState*>(state);
    }
    return nullptr;
}

}

void ColliderState::OnPlaceChanged() {
    auto& world = Part<PhysicsWorld>();
    (world._isShowing ? world._carriedColliders : world._movedColliders).emplace_back(Collider);
}

void MoverState::OnPlaceChanged() {
    auto& world = Part<PhysicsWorld>();
    if (world._isShowing)
        IsDisplaced = true;
    else
        world._movedMovers.emplace_back(Mover);
}

Vector3 MoverState::Turned(const Vector3& impulse) const {
    const Vector3 local = Inverse(Current.Rotation) * impulse / Inertia;
    return Current.Rotation * (Body ? WithoutFrozen(local, Body->FrozenRotation()) : Vector3(0));
}

PhysicsWorld::PhysicsWorld() {
    gContactAddedCallback = &PhysicsWorld::OnContact;
    // Bodies that sleep have their place, and fast ones are stopped in TakeResult.
    _bodies.setForceUpdateAllAabbs(false);
    _bodies.getDispatchInfo().m_useContinuous = false;
    // What overlaps is parted without getting any speed from that.
    _bodies.getSolverInfo().m_splitImpulsePenetrationThreshold = 0;
    // Else each step would sort a share of everything that rests; see SortTree.
    _tree.m_fupdates = 0;
}

PhysicsWorld::~PhysicsWorld() = default;

// --- Colliders ---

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
                isStanding ? Standing : Found, isStanding ? Free : 0, &_dispatcher));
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
    if (proxy->m_collisionFilterGroup == Standing)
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

// --- Movers ---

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
    const int others = isFree ? Standing | Free | Driven : Free;
    _bodies.addRigidBody(&object, isFree ? Free : Driven, body && !body->Collides() ? 0 : others);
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

void PhysicsWorld::Join(HingeJoint& joint) {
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
    state.Constraint =
        std::make_unique<btHingeConstraint>(*first.Object, *second.Object, ToBullet(-first.Center),
            ToBullet(state.OtherPoint - second.Center), ToBullet(state.Axis), ToBullet(state.OtherAxis));
    _bodies.addConstraint(state.Constraint.get(), true);
}

// --- Steps ---

void PhysicsWorld::SortTree() {
    // Bullet keeps what moves apart, and what has just come; then it adds that to the rest one by one, which
    // makes an uneven tree.
    btDbvt& resting = _tree.m_sets[1];
    if (_newInTree > resting.m_leaves / 2 && _newInTree > _tree.m_sets[0].m_leaves) {
        resting.optimizeTopDown();
        _newInTree = 0;
    }
}

void PhysicsWorld::Begin() {
    SortTree();
    ShowAll(1);
    for (MoverState* mover : _movers)
        mover->Previous = mover->Current;
}

void PhysicsWorld::RunMotors() {
    SortMovers();
    std::vector<Handle<Mover>> motors;
    for (const MoverState* mover : _movers) {
        if (!mover->Body)
            motors.emplace_back(mover->Mover);
    }
    for (const Handle<Mover>& motor : motors) {
        if (motor && motor->_state->IsLeading && motor->HasStarted())
            Log::Guard([&] { motor->OnMotorStep(); }, motor.Get());
    }
}

void PhysicsWorld::BuildMissing() {
    Update();
    SortMovers();
    for (MoverState* mover : _movers) {
        if (!mover->Object)
            Build(*mover);
    }
    for (HingeJoint* joint : _joints)
        Join(*joint);
}

void PhysicsWorld::MoveBodies() {
    const float seconds = Clock::StepLength();
    BuildMissing();
    BodiesWillMove.ForEach([](auto&& call) { Log::Guard(call); });
    BuildMissing();
    for (MoverState* mover : _movers)
        Prepare(*mover, seconds);
    _bodies.Step(seconds);
    for (MoverState* mover : _movers)
        TakeResult(*mover, seconds);
    ShowAll(1);
}

void PhysicsWorld::Prepare(MoverState& state, float seconds) {
    btRigidBody& object = *state.Object;
    Rigidbody* const body = state.Body;
    if (body) {
        const bool isLed = body->_nextPosition || body->_nextRotation;
        if (const auto rotation = std::exchange(body->_nextRotation, std::nullopt))
            state.Current = state.PoseOf({state.CenterOf(state.Current).Position, *rotation});
        if (const auto position = std::exchange(body->_nextPosition, std::nullopt))
            state.Current.Position = *position;
        state.IsPlaced = state.IsPlaced || isLed;
        state.IsLed = isLed;
    }
    const bool isStirred = std::exchange(state.IsStirred, false);
    if (!body || body->IsKinematic()) {
        // It goes from its last pose to the present one while the others move.
        const Pose from = state.CenterOf(state.Previous);
        const Pose to = state.CenterOf(state.Current);
        const Vector3 velocity = (to.Position - from.Position) / seconds;
        const Vector3 turning = TurnBetween(from.Rotation, to.Rotation) / seconds;
        object.setCenterOfMassTransform(ToTransform(from));
        object.setLinearVelocity(ToBullet(velocity));
        object.setAngularVelocity(ToBullet(turning));
        object.forceActivationState(isStirred ? ACTIVE_TAG : ISLAND_SLEEPING);
        if (isStirred) {
            _bodies.updateSingleAabb(&object);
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
    if (std::exchange(state.IsPlaced, false))
        object.setCenterOfMassTransform(ToTransform(state.CenterOf(state.Current)));
    if (isStirred)
        object.activate(true);
    const Vector3 force = std::exchange(body->_force, Vector3(0));
    const Vector3 torque = std::exchange(body->_torque, Vector3(0));
    if (!object.isActive())
        return;
    const auto left = [seconds](float damping) { return std::max(1 - damping * seconds, 0.0f); };
    const Quaternion& rotation = state.Current.Rotation;
    const Vector3 turning =
        rotation * WithoutFrozen(Inverse(rotation) * body->_angularVelocity, body->_frozenRotation);
    object.setLinearVelocity(ToBullet(body->_velocity * left(body->_damping)));
    object.setAngularVelocity(
        ToBullet(ClampLength(turning * left(body->_angularDamping), HighestTurningSpeed)));
    object.applyCentralForce(ToBullet(force + (body->_hasGravity ? Gravity * body->_mass : Vector3(0))));
    object.applyTorque(ToBullet(torque));
}

void PhysicsWorld::TakeResult(MoverState& state, float seconds) {
    btRigidBody& object = *state.Object;
    Rigidbody* const body = state.Body;
    if (!body || body->IsKinematic()) {
        object.setCenterOfMassTransform(ToTransform(state.CenterOf(state.Current)));
        if (body && state.IsLed)
            PutColliders(state);
        return;
    }
    body->_velocity = FromBullet(object.getLinearVelocity());
    body->_angularVelocity = ClampLength(FromBullet(object.getAngularVelocity()), HighestTurningSpeed);
    if (!object.isActive())
        return;
    const Pose start = state.CenterOf(state.Current);
    Pose end{FromBullet(object.getWorldTransform().getOrigin()),
        Normalized(FromBullet(object.getWorldTransform().getRotation()))};
    const float turn = Length(body->_angularVelocity) * seconds;
    const bool isTurnedAnew = turn > LargestTurn;
    if (isTurnedAnew)
        end.Rotation = AngleAxis(turn * RadiansToDegrees, body->_angularVelocity) * start.Rotation;
    const Vector3 reached = body->_detection == CollisionDetection::Continuous
                                ? WayOf(state, start.Position, end.Position)
                                : end.Position;
    if (isTurnedAnew || reached != end.Position) {
        end.Position = reached;
        object.setCenterOfMassTransform(ToTransform(end));
    }
    state.Current = state.PoseOf(end);
    PutColliders(state);
}

Vector3 PhysicsWorld::WayOf(const MoverState& state, const Vector3& from, const Vector3& to) const {
    btVector3 minimum;
    btVector3 maximum;
    state.Parts->getAabb(btTransform::getIdentity(), minimum, maximum);
    const btVector3 size = (maximum - minimum) * 0.5f;
    const float radius = std::min({size.x(), size.y(), size.z()});
    const float length = Distance(from, to);
    if (length < radius * 0.5f || radius <= 0)
        return to;
    // A ball inside the body goes ahead. It is a little smaller, so that what the body rolls on is no
    // obstacle.
    const btSphereShape ball(radius * 0.9f);
    const Detail::Probe probe{ball, btTransform(btQuaternion::getIdentity(), ToBullet(from))};
    const btVector3 direction = ToBullet((to - from) / length);
    ball.getAabb(probe.Place, minimum, maximum);
    float way = length;
    VisitWay(minimum, maximum, direction, length, [&](const ColliderState& other) {
        const btRigidBody* const body = other.Owner ? other.Owner->_state->Object.get() : nullptr;
        if (!IsSolid(other) || body == state.Object.get() ||
            (body && (!body->getBroadphaseHandle()->m_collisionFilterMask ||
                         !state.Object->checkCollideWith(body))))
            return;
        const auto touch = probe.Cast(direction, way, *other.Shape->Shape, other.Object.getWorldTransform());
        if (touch) {
            const float approach = std::max(-direction.dot(touch->Normal), 0.2f);
            way = std::max(touch->Distance - (radius * 0.1f - Overlap) / approach, 0.0f);
        }
    });
    return way < length ? from + FromBullet(direction) * way : to;
}

bool PhysicsWorld::OnContact(btManifoldPoint& point, const btCollisionObjectWrapper* first, int firstPart,
    int firstIndex, const btCollisionObjectWrapper* second, int secondPart, int secondIndex) {
    (void)firstPart;
    (void)firstIndex;
    const btVector3 normal = point.m_normalWorldOnB;
    btAdjustInternalEdgeContacts(point, second, first, secondPart, secondIndex);
    if (normal.dot(point.m_normalWorldOnB) < 0.999f) {
        // It stands on the triangle beside this one. Bullet would push with the right normal, but at a point
        // where a rolling ball comes down; so the contact goes, by being too wide for Bullet to keep.
        const btTransform& place = second->getCollisionObject()->getWorldTransform();
        point.m_distance1 = 1;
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
    point.m_combinedFriction = (friction(one) + friction(other)) / 2;
    point.m_combinedRestitution = std::max(bounciness(one), bounciness(other));
    if (point.getDistance() <= Meeting)
        Part<PhysicsWorld>()._touches.Add(a->Collider, b->Collider);
    return true;
}

// --- Pictures ---

void PhysicsWorld::Show(MoverState& state, const Pose& pose) {
    _isShowing = true;
    Transform& transform = state.Mover.Transform();
    transform.SetPlacement(pose.Position, pose.Rotation);
    _isShowing = false;
    // From here on, changes are somebody else's.
    transform.WorldMatrix();
    state.Shown = pose;
    state.IsDisplaced = false;
}

void PhysicsWorld::KeepObserving() {
    for (const Handle<ShapeCollider>& collider : _carriedColliders) {
        if (collider)
            collider->Transform().WorldMatrix();
    }
    _carriedColliders.clear();
}

void PhysicsWorld::ShowAll(float part) {
    Update();
    SortMovers();
    for (MoverState* mover : _movers) {
        MoverState& state = *mover;
        if (state.Body && state.Body->IsKinematic() && !state.IsLed) {
            // It goes with what it hangs on.
            if (!std::exchange(state.IsDisplaced, false))
                continue;
            const Pose pose = PlaceOf(state.Mover.Transform());
            state.Shown = pose;
            if (part == 1) {
                state.Previous = state.Current = pose;
                state.IsStirred = true;
                PutColliders(state);
            }
            continue;
        }
        Pose pose = state.Current;
        if (part < 1 && state.Previous != state.Current) {
            // The centre of mass goes straight on, and the rest turns about it.
            const Pose from = state.CenterOf(state.Previous);
            const Pose to = state.CenterOf(state.Current);
            pose = state.PoseOf(
                {Lerp(from.Position, to.Position, part), Slerp(from.Rotation, to.Rotation, part)});
        }
        if (state.IsDisplaced || pose != state.Shown)
            Show(state, pose);
    }
    KeepObserving();
}

}

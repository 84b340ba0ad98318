#pragma once

#include "engine/core/FrameClock.h"
#include "engine/core/Runtime.h"
#include "physics/ColliderShape.h"
#include "physics/HingeJoint.h"
#include "physics/Physics.h"
#include "physics/Touches.h"

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>

// The colliders, bodies and motors of the running engine in Bullet's world. Only for the sources of this
// folder.
namespace Engine {

namespace Detail {

struct Pose {
    Vector3 Position;
    Quaternion Rotation;

    Vector3 ToWorld(const Vector3& point) const { return Position + Rotation * point; }

    Pose operator*(const Pose& inner) const { return {ToWorld(inner.Position), Rotation * inner.Rotation}; }

    bool operator==(const Pose&) const = default;
};

struct ColliderState final : PlaceObserver {
    explicit ColliderState(ShapeCollider& collider)
        : Collider(collider) {}

    void OnPlaceChanged() override;

    ShapeCollider& Collider;
    // Represents the collider in the search tree for queries. If the collider has no owner, bodies collide
    // with it too.
    btCollisionObject Object;
    // None while the collider is disabled.
    std::unique_ptr<ColliderShape> Shape;
    Vector3 Scale{1};
    // The mover to which the collider belongs, or null.
    Mover* Owner = nullptr;
    // The collider's pose relative to its owner.
    Pose PoseInOwner;
    bool IsOn = false;
};

struct MoverState final : PlaceObserver {
    explicit MoverState(Engine::Mover& mover)
        : Mover(mover) {}

    void OnPlaceChanged() override;

    Pose CenterOf(const Pose& pose) const { return {pose.ToWorld(CenterOfMass), pose.Rotation}; }

    Pose PoseOf(const Pose& center) const {
        return {center.Position - center.Rotation * CenterOfMass, center.Rotation};
    }

    // The change of the angular velocity by an angular impulse.
    Vector3 AngularVelocityChange(const Vector3& impulse) const;

    Engine::Mover& Mover;
    // None if the mover is a character motor.
    Rigidbody* Body = nullptr;
    // The pose before the last step.
    Pose Previous;
    // The pose after the last step.
    Pose Current;
    // The pose that the object was last given for display.
    Pose Shown;
    std::vector<ColliderState*> Colliders;
    // In the object's axes, scaled as in the world.
    Vector3 CenterOfMass{0};
    Vector3 Scale{1};
    // The moments of inertia about the object's own axes.
    Vector3 Inertia{1};
    // The body in Bullet's world. None if it must be created anew before the next step.
    std::unique_ptr<btCollisionShape> Shape;
    std::unique_ptr<btRigidBody> Object;
    int Depth = 0;
    bool IsOn = false;
    // Whether the mover moves its object. A body does not while a motor on the same object is on.
    bool MovesObject = false;
    bool IsDestroyed = false;
    // Current was changed from outside Bullet, so that Object must be placed anew.
    bool IsObjectStale = false;
    // The body must wake up before the next step.
    bool MustWake = false;
    // The object was carried along by a mover above it.
    bool WasMovedByParent = false;
    // A kinematic body moves by MoveTo or TurnTo in this step, not with its object.
    bool HasTarget = false;
};

}

struct HingeJoint::State {
    // Axis is in the space of the joint's object; OtherPoint and OtherAxis are in that of the connected one.
    // Lengths are in world units.
    Vector3 Axis;
    Vector3 OtherPoint;
    Vector3 OtherAxis;
    bool IsSet = false;
    std::unique_ptr<btHingeConstraint> Constraint;
};

class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();

    // --- Colliders ---

    void EnableCollider(ShapeCollider& collider);
    void DisableCollider(ShapeCollider& collider);
    // To be called after a change of the shape, the trigger flag or the owner.
    void RebuildCollider(ShapeCollider& collider);

    static const Detail::ColliderState& StateOf(const ShapeCollider& collider) { return *collider._state; }

    // --- Movers ---

    // To be called when a mover is enabled, disabled or destroyed. Decides which of the movers on its object
    // moves the object.
    void SetMoverState(Mover& mover, bool isOn, bool isDestroyed = false);

    void InvalidateOrder() { _areMoversSorted = false; }

    // To be called after a change that needs a new Bullet body.
    void RebuildBody(Mover& mover);
    // Rebuilds the colliders on the object and below it, for example after its body has changed between
    // kinematic and free.
    void RebuildColliders(const SceneNode& node);
    void ApplyInertia(Detail::MoverState& state);
    void StepTo(Mover& mover, const Detail::Pose& pose);
    // The mover's state with its present pose and a complete body.
    Detail::MoverState& UpToDateState(const Mover& mover);

    static bool IsAsleep(const Mover& mover) {
        return mover._state->Object && !mover._state->Object->isActive();
    }

    void Add(HingeJoint& joint);
    void Remove(HingeJoint& joint);

    // --- Queries ---

    // Takes over the new places of all objects that have been moved since the last call.
    void SyncTransforms();

    // Calls visit(state) for each collider whose bounds may touch a box.
    template <class F>
    void VisitBox(const btVector3& minimum, const btVector3& maximum, const F& visit) const;
    // Calls visit(state) for each collider whose bounds may touch a box that moves along a ray.
    template <class F>
    void VisitSweep(const btVector3& minimum, const btVector3& maximum, const btVector3& direction,
        float length, const F& visit) const;

    const std::vector<Detail::MoverState*>& Movers() const { return _movers; }

    Vector3 Gravity{0, -9.81f, 0};
    float HighestTurningSpeed = 50;
    Event<void()> BodiesWillMove;

private:
    friend struct Detail::ColliderState;
    friend struct Detail::MoverState;

    // Gives access to single steps of Bullet's world.
    class BulletWorld : public btDiscreteDynamicsWorld {
    public:
        using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

        void Step(float seconds) {
            internalSingleStepSimulation(seconds);
            clearForces();
        }
    };

    // The mover that owns the colliders on this object.
    static Mover* OwnerFor(const SceneNode& node);
    void UpdatePlacement(Detail::ColliderState& state);
    void UpdateObject(Detail::ColliderState& state);
    void RemoveObject(Detail::ColliderState& state);
    void SetOwner(Detail::ColliderState& state, Mover* owner);
    void SetMovesObject(Detail::MoverState& state, bool movesObject);
    void ReadTransform(Detail::MoverState& state);
    void MoveColliders(const Detail::MoverState& state);
    void CreateBody(Detail::MoverState& state);
    void RemoveBody(Detail::MoverState& state);
    void CreateMissingBodies();
    void CreateConstraint(HingeJoint& joint);
    void WakeBodiesIn(const btVector3& minimum, const btVector3& maximum);

    void SortMovers();
    void RunMotors();
    void MoveBodies();
    void PrepareBody(Detail::MoverState& state, float seconds);
    void ReadResult(Detail::MoverState& state, float seconds);
    // The point where a fast body ends that moves between two points: at an obstacle, or at the second point.
    Vector3 StopAtObstacle(const Detail::MoverState& state, const Vector3& from, const Vector3& to) const;
    void BalanceTree();
    void BeginStep();
    // Shows all movers at this share of the way from their previous pose to the current one.
    void ShowPoses(float part);
    void Show(Detail::MoverState& state, const Detail::Pose& pose);
    // Reads the places of all objects that were carried along, because a transform reports only the first
    // change after a read.
    void KeepObserving();

    static bool OnContact(btManifoldPoint& point, const btCollisionObjectWrapper* first, int firstPart,
        int firstIndex, const btCollisionObjectWrapper* second, int secondPart, int secondIndex);

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _tree;
    int _newInTree = 0;
    btSequentialImpulseConstraintSolver _solver;
    BulletWorld _bodies{&_dispatcher, &_tree, &_solver, &_configuration};

    // The movers that move their objects, parents first.
    std::vector<Detail::MoverState*> _movers;
    bool _areMoversSorted = true;
    std::vector<Handle<Mover>> _movedMovers;
    std::vector<Handle<ShapeCollider>> _movedColliders;
    std::vector<Handle<Mover>> _moversToPlace;
    std::vector<Handle<ShapeCollider>> _collidersToPlace;
    // Colliders that moved only because this class showed their mover.
    std::vector<Handle<ShapeCollider>> _carriedColliders;
    bool _isShowing = false;
    std::vector<HingeJoint*> _joints;
    Touches _touches;

    PhaseWork _places{Phase::Places, [this] { BeginStep(); }};
    PhaseWork _motors{Phase::Motors, [this] { RunMotors(); }};
    PhaseWork _moving{Phase::Bodies, [this] { MoveBodies(); }};
    PhaseWork _contacts{Phase::Contacts, [this] { _touches.RaiseCallbacks(*this); }};
    PhaseWork _poses{Phase::Poses, [this] { ShowPoses(Detail::theClock.PartOfStep); }};
};

namespace Detail {

template <class F>
struct TreeVisitor : btDbvt::ICollide {
    explicit TreeVisitor(const F& visit)
        : Visit(visit) {}

    void Process(const btDbvtNode* leaf) override {
        const auto* proxy = static_cast<const btBroadphaseProxy*>(leaf->data);
        auto* object = static_cast<btCollisionObject*>(proxy->m_clientObject);
        // The bodies of movers have no user pointer; their colliders are in the tree themselves.
        if (void* state = object->getUserPointer())
            Visit(*static_cast<ColliderState*>(state));
    }

    const F& Visit;
};

}

template <class F>
void PhysicsWorld::VisitBox(const btVector3& minimum, const btVector3& maximum, const F& visit) const {
    Detail::TreeVisitor<F> visitor(visit);
    const btDbvtVolume box = btDbvtVolume::FromMM(minimum, maximum);
    for (const btDbvt& set : _tree.m_sets)
        set.collideTV(set.m_root, box, visitor);
}

template <class F>
void PhysicsWorld::VisitSweep(const btVector3& minimum, const btVector3& maximum, const btVector3& direction,
    float length, const F& visit) const {
    const btVector3 origin = (minimum + maximum) * 0.5f;
    btVector3 inverse;
    unsigned int signs[3];
    for (int axis = 0; axis < 3; ++axis) {
        inverse[axis] = direction[axis] == 0 ? BT_LARGE_FLOAT : 1 / direction[axis];
        signs[axis] = inverse[axis] < 0;
    }
    Detail::TreeVisitor<F> visitor(visit);
    // Enough for a balanced tree, so that queries don't allocate.
    std::array<const btDbvtNode*, btDbvt::DOUBLE_STACKSIZE> memory;
    btAlignedObjectArray<const btDbvtNode*> stack;
    for (const btDbvt& set : _tree.m_sets) {
        stack.initializeFromBuffer(memory.data(), 0, static_cast<int>(memory.size()));
        set.rayTestInternal(set.m_root, origin, origin, inverse, signs, length, minimum - origin,
            maximum - origin, stack, visitor);
    }
}

}

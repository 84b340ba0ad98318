#pragma once

#include "engine/core/FrameClock.h"
#include "engine/core/Runtime.h"
#include "physics/ColliderShape.h"
#include "physics/HingeJoint.h"
#include "physics/Physics.h"
#include "physics/Touches.h"

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>

// Colliders, bodies and motors as the physics steps see them. For the sources of this folder only.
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
    // Stands for the collider in the tree that all questions go through. Bodies also run into it, if it
    // belongs to none.
    btCollisionObject Object;
    // None while the collider is off.
    std::unique_ptr<ColliderShape> Shape;
    Vector3 Scale{1};
    // The mover that it belongs to, and its place from there.
    Mover* Owner = nullptr;
    Pose FromOwner;
    bool IsOn = false;
};

struct MoverState final : PlaceObserver {
    explicit MoverState(Engine::Mover& mover)
        : Mover(mover) {}

    void OnPlaceChanged() override;

    Pose CenterOf(const Pose& pose) const { return {pose.ToWorld(Center), pose.Rotation}; }

    Pose PoseOf(const Pose& center) const {
        return {center.Position - center.Rotation * Center, center.Rotation};
    }

    // How much a turning impulse changes the turning speed.
    Vector3 Turned(const Vector3& impulse) const;

    Engine::Mover& Mover;
    // None for a motor.
    Rigidbody* Body = nullptr;
    // Where it was before the last step and where it is.
    Pose Previous;
    Pose Current;
    // Where the object has been put.
    Pose Shown;
    std::vector<ColliderState*> Colliders;
    // The centre of mass in the object's axes, as large as in the world.
    Vector3 Center{0};
    Vector3 Scale{1};
    // How hard it is to turn about the object's own axes.
    Vector3 Inertia{1};
    // How Bullet sees it; none while anything about it has changed since the last step.
    std::unique_ptr<btCollisionShape> Parts;
    std::unique_ptr<btRigidBody> Object;
    int Depth = 0;
    bool IsOn = false;
    // Whether it moves its object: a body does not while a motor beside it is on.
    bool IsLeading = false;
    bool IsDestroyed = false;
    // Somebody else than Bullet has moved it.
    bool IsPlaced = false;
    // Something has happened that a sleeping body must wake for.
    bool IsStirred = false;
    // What hangs below another mover has been moved with that.
    bool IsDisplaced = false;
    // A kinematic body that is on its way by its own doing, not by its object's.
    bool IsLed = false;
};

}

struct HingeJoint::State {
    // The axis and a point on it, in the objects' own axes, as large as in the world.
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

    void SwitchOn(ShapeCollider& collider);
    void SwitchOff(ShapeCollider& collider);
    // The shape, whether it is a trigger, or the owner has changed.
    void Renew(ShapeCollider& collider);

    static const Detail::ColliderState& StateOf(const ShapeCollider& collider) { return *collider._state; }

    // --- Movers ---

    // Whether it is on or has been destroyed.
    void Switch(Mover& mover, bool isOn, bool isDestroyed = false);

    void Rehang() { _areMoversSorted = false; }

    // What the body is made of has changed; or whether it moves freely, which concerns its colliders too.
    void Rebuild(Mover& mover);
    void RenewColliders(const SceneNode& node);
    void ApplyInertia(Detail::MoverState& state);
    void StepTo(Mover& mover, const Detail::Pose& pose);
    // Its state, ready for a step.
    Detail::MoverState& Ready(const Mover& mover);

    static bool IsAsleep(const Mover& mover) {
        return mover._state->Object && !mover._state->Object->isActive();
    }

    void Add(HingeJoint& joint);
    void Remove(HingeJoint& joint);

    // --- Questions ---

    // Takes over what has been moved since.
    void Update();

    // Calls visit(state) for each collider whose bounds a box, or a box on its way along a ray, may touch.
    template <class F>
    void VisitBox(const btVector3& minimum, const btVector3& maximum, const F& visit) const;
    template <class F>
    void VisitWay(const btVector3& minimum, const btVector3& maximum, const btVector3& direction,
        float length, const F& visit) const;

    const std::vector<Detail::MoverState*>& Movers() const { return _movers; }

    Vector3 Gravity{0, -9.81f, 0};
    float HighestTurningSpeed = 50;
    Event<void()> BodiesWillMove;

private:
    friend struct Detail::ColliderState;
    friend struct Detail::MoverState;

    // Bullet's world, whose steps are ours to take.
    class Bodies : public btDiscreteDynamicsWorld {
    public:
        using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

        void Step(float seconds) {
            internalSingleStepSimulation(seconds);
            clearForces();
        }
    };

    // The mover that a collider of this object belongs to.
    static Mover* OwnerFor(const SceneNode& node);
    void Place(Detail::ColliderState& state);
    void PutObject(Detail::ColliderState& state);
    void TakeObjectOut(Detail::ColliderState& state);
    void SetOwner(Detail::ColliderState& state, Mover* owner);
    void Lead(Detail::MoverState& state, bool isLeading);
    void TakePlace(Detail::MoverState& state);
    void PutColliders(const Detail::MoverState& state);
    void Build(Detail::MoverState& state);
    void TakeBodyOut(Detail::MoverState& state);
    void BuildMissing();
    void Join(HingeJoint& joint);
    void WakeWhatTouches(const btVector3& minimum, const btVector3& maximum);

    void SortMovers();
    void RunMotors();
    void MoveBodies();
    void Prepare(Detail::MoverState& state, float seconds);
    void TakeResult(Detail::MoverState& state, float seconds);
    // Where a fast body stops on its way.
    Vector3 WayOf(const Detail::MoverState& state, const Vector3& from, const Vector3& to) const;
    void SortTree();
    void Begin();
    // Puts the objects of all movers this part of the way from their last pose to the present one.
    void ShowAll(float part);
    void Show(Detail::MoverState& state, const Detail::Pose& pose);
    // To hear when those are moved that have just been carried along.
    void KeepObserving();

    static bool OnContact(btManifoldPoint& point, const btCollisionObjectWrapper* first, int firstPart,
        int firstIndex, const btCollisionObjectWrapper* second, int secondPart, int secondIndex);

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _tree;
    int _newInTree = 0;
    btSequentialImpulseConstraintSolver _solver;
    Bodies _bodies{&_dispatcher, &_tree, &_solver, &_configuration};

    // Those that are on, parents first.
    std::vector<Detail::MoverState*> _movers;
    bool _areMoversSorted = true;
    std::vector<Handle<Mover>> _movedMovers;
    std::vector<Handle<ShapeCollider>> _movedColliders;
    std::vector<Handle<Mover>> _moversToPlace;
    std::vector<Handle<ShapeCollider>> _collidersToPlace;
    // Moved by nobody but this class.
    std::vector<Handle<ShapeCollider>> _carriedColliders;
    bool _isShowing = false;
    std::vector<HingeJoint*> _joints;
    Touches _touches;

    PhaseWork _places{Phase::Places, [this] { Begin(); }};
    PhaseWork _motors{Phase::Motors, [this] { RunMotors(); }};
    PhaseWork _moving{Phase::Bodies, [this] { MoveBodies(); }};
    PhaseWork _contacts{Phase::Contacts, [this] { _touches.Tell(*this); }};
    PhaseWork _poses{Phase::Poses, [this] { ShowAll(Detail::theClock.PartOfStep); }};
};

namespace Detail {

template <class F>
struct TreeVisitor : btDbvt::ICollide {
    explicit TreeVisitor(const F& visit)
        : Visit(visit) {}

    void Process(const btDbvtNode* leaf) override {
        const auto* proxy = static_cast<const btBroadphaseProxy*>(leaf->data);
        auto* object = static_cast<btCollisionObject*>(proxy->m_clientObject);
        // Whole bodies are none; their colliders stand for themselves.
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
void PhysicsWorld::VisitWay(const btVector3& minimum, const btVector3& maximum, const btVector3& direction,
    float length, const F& visit) const {
    const btVector3 origin = (minimum + maximum) * 0.5f;
    btVector3 inverse;
    unsigned int signs[3];
    for (int axis = 0; axis < 3; ++axis) {
        inverse[axis] = direction[axis] == 0 ? BT_LARGE_FLOAT : 1 / direction[axis];
        signs[axis] = inverse[axis] < 0;
    }
    Detail::TreeVisitor<F> visitor(visit);
    // Enough for any tree that is not out of balance, so that no question allocates.
    std::array<const btDbvtNode*, btDbvt::DOUBLE_STACKSIZE> memory;
    btAlignedObjectArray<const btDbvtNode*> stack;
    for (const btDbvt& set : _tree.m_sets) {
        stack.initializeFromBuffer(memory.data(), 0, static_cast<int>(memory.size()));
        set.rayTestInternal(set.m_root, origin, origin, inverse, signs, length, minimum - origin,
            maximum - origin, stack, visitor);
    }
}

}

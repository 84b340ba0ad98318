#pragma once

#include "physics/ShapeCollider.h"

#include <vector>

namespace Engine {

// Tracks which colliders are inside triggers and which are in contact, and raises the callbacks of their
// objects when that changes.
class Touches {
public:
    // Records that two colliders are in contact in this step.
    void Add(ShapeCollider& first, ShapeCollider& second);

    // Raises the trigger and collision callbacks. To be called once the bodies of the step have moved.
    void RaiseCallbacks(PhysicsWorld& world);

private:
    struct Pair {
        Pair(ShapeCollider& first, ShapeCollider& second);

        friend bool operator<(const Pair& a, const Pair& b) { return a.Ids < b.Ids; }

        std::pair<int, int> Ids;
        Handle<ShapeCollider> First;
        Handle<ShapeCollider> Second;
    };

    using Pairs = std::vector<Pair>;

    struct PendingCallback {
        void (Component::*Callback)(Collider&);
        Handle<SceneNode> Receiver;
        Handle<ShapeCollider> Other;
    };

    void UpdateTriggers(const PhysicsWorld& world);
    void UpdateContacts();

    // The colliders that were inside triggers before this step. The trigger is the first of each pair.
    Pairs _inside;
    // The colliders that are inside triggers in this step.
    Pairs _insideNow;
    // The colliders that were in contact before this step.
    Pairs _contacts;
    // The colliders that are in contact in this step.
    Pairs _contactsNow;
    std::vector<PendingCallback> _pending;
};

}

/*
 * Compares the touching pairs of this step with those of the last one and raises callbacks for the
 * differences. Contacts arrive through Add during the step, while overlaps with triggers are
 * searched for in RaiseCallbacks. Both updates only queue their callbacks, which run after all
 * lists are settled. The lists are searched by binary search, so they must be sorted by the pairs'
 * ids whenever Contains is called.
 */
#include "physics/Touches.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

using Detail::ColliderState;

namespace {

bool Contains(const auto& sorted, const auto& pair) {
    return std::ranges::binary_search(sorted, pair, std::less<>());
}

void SortUnique(auto& pairs) {
    std::ranges::sort(pairs, std::less<>());
    // In a sorted list the next pair is never less than the one before, so one comparison is
    // enough to tell that they are equal.
    const auto same = [](const auto& a, const auto& b) { return !(a < b); };
    const auto rest = std::ranges::unique(pairs, same);
    pairs.erase(rest.begin(), rest.end());
}

bool IsAsleep(const ShapeCollider& collider) {
    const ColliderState& state = PhysicsWorld::StateOf(collider);
    // A collider without an owner is static and counts as asleep. One that is off does not, so its
    // old contacts are not carried over.
    return state.IsOn && (!state.Owner || PhysicsWorld::IsAsleep(*state.Owner));
}

}

Touches::Pair::Pair(ShapeCollider& first, ShapeCollider& second)
    : Ids(first.Id(), second.Id())
    , First(first)
    , Second(second) {}

void Touches::Add(ShapeCollider& first, ShapeCollider& second) {
    // The lower id goes first, so that a contact reported as (7, 3) and one as (3, 7) become the
    // same pair.
    if (first.Id() < second.Id())
        _contactsNow.emplace_back(first, second);
    else
        _contactsNow.emplace_back(second, first);
}

void Touches::RaiseCallbacks(PhysicsWorld& world) {
    world.SyncTransforms();
    UpdateTriggers(world);
    UpdateContacts();
    // The queue is emptied before the first callback runs, so nothing that a callback causes can
    // change the list in this loop.
    for (const PendingCallback& pending : std::exchange(_pending, {})) {
        // An earlier callback may have destroyed the receiver.
        if (pending.Receiver)
            pending.Receiver->NotifyComponents(pending.Callback, pending.Other);
    }
}

void Touches::UpdateTriggers(const PhysicsWorld& world) {
    _insideNow.clear();
    for (const Detail::MoverState* mover : world.Movers()) {
        for (const ColliderState* visitor : mover->Colliders) {
            if (!visitor->Shape || visitor->Collider.IsTrigger())
                continue;
            const btCollisionShape& shape = *visitor->Shape->Shape;
            const btTransform& place = visitor->Object.getWorldTransform();
            btVector3 minimum;
            btVector3 maximum;
            shape.getAabb(place, minimum, maximum);
            world.VisitBox(minimum, maximum, [&](const ColliderState& trigger) {
                // Colliders of the same mover don't trigger each other. A static trigger has no
                // owner, so it differs from each visitor here, as those come from movers.
                if (!trigger.Collider.IsTrigger() || trigger.Owner == visitor->Owner ||
                    !trigger.Collider.HasStarted())
                    return;
                // Triggers are always convex; the other collider may be a mesh.
                const auto& inside = static_cast<const btConvexShape&>(*trigger.Shape->Shape);
                if (Detail::Probe{inside, trigger.Object.getWorldTransform()}.Overlaps(shape, place))
                    _insideNow.emplace_back(trigger.Collider, visitor->Collider);
            });
        }
    }
    SortUnique(_insideNow);

    const auto areEnabled = [](const Pair& pair) {
        const ColliderState& trigger = PhysicsWorld::StateOf(*pair.First);
        const ColliderState& visitor = PhysicsWorld::StateOf(*pair.Second);
        return trigger.Shape && trigger.Collider.IsTrigger() && visitor.Shape && visitor.Owner;
    };
    // New pairs are appended to _inside below, which breaks its order. The copy stays sorted for
    // the search.
    const Pairs before = _inside;
    std::erase_if(_inside, [&](const Pair& pair) {
        if (!pair.First || !pair.Second)
            return true;
        // A collider that is disabled inside a trigger raises no "left".
        if (Contains(_insideNow, pair) || !areEnabled(pair))
            return false;
        _pending.push_back({&Component::OnTriggerLeft, pair.First->Node(), pair.Second});
        return true;
    });
    for (const Pair& pair : _insideNow) {
        if (Contains(before, pair))
            continue;
        _pending.push_back({&Component::OnTriggerEntered, pair.First->Node(), pair.Second});
        _inside.push_back(pair);
    }
    std::ranges::sort(_inside, std::less<>());
}

void Touches::UpdateContacts() {
    SortUnique(_contactsNow);
    // A body made of several colliders gets the callback on the mover's node; a static collider
    // gets it on its own.
    const auto receiver = [](const ShapeCollider& collider) -> SceneNode& {
        const Handle<Mover> owner = collider.Owner();
        return owner ? owner->Node() : collider.Node();
    };
    // Bullet reports no contacts between sleeping bodies, so those that they had remain.
    for (const Pair& pair : _contacts) {
        if (pair.First && pair.Second && IsAsleep(*pair.First) && IsAsleep(*pair.Second))
            _contactsNow.push_back(pair);
    }
    SortUnique(_contactsNow);
    std::erase_if(_contactsNow, [&](const Pair& pair) {
        // A pair that has not started is dropped, not remembered. If it still touches once both
        // have started, it counts as new and raises its callbacks then.
        if (!pair.First || !pair.Second || !pair.First->HasStarted() || !pair.Second->HasStarted())
            return true;
        if (!Contains(_contacts, pair)) {
            // Each side is told about the other. A contact that ends just disappears from the list
            // without a callback.
            _pending.push_back({&Component::OnCollided, receiver(*pair.First), pair.Second});
            _pending.push_back({&Component::OnCollided, receiver(*pair.Second), pair.First});
        }
        return false;
    });
    // Erasing kept the order, so the list can be searched as it is in the next step.
    _contacts.swap(_contactsNow);
    _contactsNow.clear();
}

}

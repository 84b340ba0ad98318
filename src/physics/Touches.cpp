#include "physics/Touches.h"

#include "physics/PhysicsWorld.h"

namespace Engine {

using Detail::ColliderState;

namespace {

bool Contains(const auto& sorted, const auto& pair) {
    return std::ranges::binary_search(sorted, pair, std::less<>());
}

void SortOnce(auto& pairs) {
    std::ranges::sort(pairs, std::less<>());
    const auto same = [](const auto& a, const auto& b) { return !(a < b); };
    const auto rest = std::ranges::unique(pairs, same);
    pairs.erase(rest.begin(), rest.end());
}

bool IsAsleep(const ShapeCollider& collider) {
    const ColliderState& state = PhysicsWorld::StateOf(collider);
    return state.IsOn && (!state.Owner || PhysicsWorld::IsAsleep(*state.Owner));
}

}

Touches::Pair::Pair(ShapeCollider& first, ShapeCollider& second)
    : Ids(first.Id(), second.Id())
    , First(first)
    , Second(second) {}

void Touches::Add(ShapeCollider& first, ShapeCollider& second) {
    if (first.Id() < second.Id())
        _together.emplace_back(first, second);
    else
        _together.emplace_back(second, first);
}

void Touches::Tell(PhysicsWorld& world) {
    world.Update();
    CompareTriggers(world);
    CompareCollisions();
    for (const News& news : std::exchange(_news, {})) {
        if (news.Receiver)
            news.Receiver->NotifyComponents(news.Callback, news.Other);
    }
}

void Touches::CompareTriggers(const PhysicsWorld& world) {
    _found.clear();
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
                if (!trigger.Collider.IsTrigger() || trigger.Owner == visitor->Owner ||
                    !trigger.Collider.HasStarted())
                    return;
                // Triggers are convex, whatever comes into them.
                const auto& inside = static_cast<const btConvexShape&>(*trigger.Shape->Shape);
                if (Detail::Probe{inside, trigger.Object.getWorldTransform()}.Overlaps(shape, place))
                    _found.emplace_back(trigger.Collider, visitor->Collider);
            });
        }
    }
    SortOnce(_found);

    const auto isWatched = [](const Pair& pair) {
        const ColliderState& trigger = PhysicsWorld::StateOf(*pair.First);
        const ColliderState& visitor = PhysicsWorld::StateOf(*pair.Second);
        return trigger.Shape && trigger.Collider.IsTrigger() && visitor.Shape && visitor.Owner;
    };
    const Pairs before = _inside;
    std::erase_if(_inside, [&](const Pair& pair) {
        if (!pair.First || !pair.Second)
            return true;
        // Whoever is switched off in there has not left.
        if (Contains(_found, pair) || !isWatched(pair))
            return false;
        _news.push_back({&Component::OnTriggerLeft, pair.First->Node(), pair.Second});
        return true;
    });
    for (const Pair& pair : _found) {
        if (Contains(before, pair))
            continue;
        _news.push_back({&Component::OnTriggerEntered, pair.First->Node(), pair.Second});
        _inside.push_back(pair);
    }
    std::ranges::sort(_inside, std::less<>());
}

void Touches::CompareCollisions() {
    SortOnce(_together);
    const auto receiver = [](const ShapeCollider& collider) -> SceneNode& {
        const Handle<Mover> owner = collider.Owner();
        return owner ? owner->Node() : collider.Node();
    };
    // Bullet says nothing more about those that have fallen asleep together.
    for (const Pair& pair : _collided) {
        if (pair.First && pair.Second && IsAsleep(*pair.First) && IsAsleep(*pair.Second))
            _together.push_back(pair);
    }
    SortOnce(_together);
    std::erase_if(_together, [&](const Pair& pair) {
        if (!pair.First || !pair.Second || !pair.First->HasStarted() || !pair.Second->HasStarted())
            return true;
        if (!Contains(_collided, pair)) {
            _news.push_back({&Component::OnCollided, receiver(*pair.First), pair.Second});
            _news.push_back({&Component::OnCollided, receiver(*pair.Second), pair.First});
        }
        return false;
    });
    _collided.swap(_together);
    _together.clear();
}

}

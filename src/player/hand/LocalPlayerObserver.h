#pragma once

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Reports the thing that the local player holds and his gesture, as the server has them. It starts with the
// present state, and also follows each later local player.
class LocalPlayerObserver final : public Engine::Counted {
public:
    using ActorRef = Engine::Ref<Entities::EntityActor>;

    // Call this after subscribing: it may raise the events with the present state at once.
    void Begin();

    // Raised with the held thing, which has a HoldableComponent, or with none.
    Engine::EventPort<void(const ActorRef& thing)>& HeldChanged() { return _heldChanged; }

    // Raised with the gesture's global item id, or less than 1 for none. Also raised if the same gesture is
    // repeated.
    Engine::EventPort<void(int itemId)>& GestureChanged() { return _gestureChanged; }

private:
    using EntityId = Entities::EntityId;

    void OnPlayerAdded(const PlayerService::PlayerRef& player);
    void OnOccupantChanged(const std::optional<EntityId>& thing);

    void OnGestureChanged(int itemId) { _gestureChanged.Raise(itemId); }

    Engine::Task<> FollowHand(EntityId hand);
    Engine::Task<> RaiseHeldChanged(EntityId thing);

    Engine::Handle<Entities::EntitySystem> _entitySystem;
    // Counts changes of the hand, so that a thing that is no longer held is not reported.
    int _changes = 0;
    Engine::Event<void(const ActorRef&)> _heldChanged;
    Engine::Event<void(int)> _gestureChanged;
};

}

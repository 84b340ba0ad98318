#pragma once

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Tells what the local player holds and which gesture he makes, as the server has it: of the one who is
// there, from the present state on, and then of each who comes after him.
class LocalPlayerObserver final : public Engine::Counted {
public:
    using ActorRef = Engine::Ref<Entities::EntityActor>;

    // To be called after subscribing: it may tell the present state at once.
    void Begin();

    // The thing in his hand, which has a HoldableComponent; or none.
    Engine::EventPort<void(const ActorRef& thing)>& HeldChanged() { return _heldChanged; }

    // The gesture's global item id, or less than 1 for none. The same one again is told again.
    Engine::EventPort<void(int itemId)>& GestureChanged() { return _gestureChanged; }

private:
    using EntityId = Entities::EntityId;

    void OnPlayerAdded(const PlayerService::PlayerRef& player);
    void OnOccupantChanged(const std::optional<EntityId>& thing);

    void OnGestureChanged(int itemId) { _gestureChanged.Raise(itemId); }

    Engine::Task<> FollowHand(EntityId hand);
    Engine::Task<> TellHeld(EntityId thing);

    Engine::Handle<Entities::EntitySystem> _entitySystem;
    // How often the hand has changed, so that nothing is told that he holds no more.
    int _changes = 0;
    Engine::Event<void(const ActorRef&)> _heldChanged;
    Engine::Event<void(int)> _gestureChanged;
};

}

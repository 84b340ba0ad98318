#include "player/hand/LocalPlayerObserver.h"

#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/HoldableComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using namespace Entities::Components;
using Utils::ServiceLocator;

void LocalPlayerObserver::Begin() {
    _entitySystem = ServiceLocator::Get<Entities::EntitySystem>();
    const auto players = ServiceLocator::Get<PlayerService>();
    players->PlayerAdded().Subscribe(this, &LocalPlayerObserver::OnPlayerAdded);
    if (const Ref<LocalPlayerController> present = players->TryGetLocalPlayer())
        OnPlayerAdded(present);
}

void LocalPlayerObserver::OnPlayerAdded(const PlayerService::PlayerRef& player) {
    if (!dynamic_cast<LocalPlayerController*>(player.Get()))
        return;
    FollowHand(player->HoldableSlotId()).Forget();
    const auto gestures = player->Entity()->GetComponent<GestureComponent>();
    gestures->OnGestureChanged().Subscribe(this, &LocalPlayerObserver::OnGestureChanged);
    OnGestureChanged(gestures->CurrentGesture());
}

Task<> LocalPlayerObserver::FollowHand(EntityId hand) {
    const auto slot = co_await _entitySystem->WaitForComponent<SlotComponent>(hand);
    slot->OccupantChanged().Subscribe(this, &LocalPlayerObserver::OnOccupantChanged);
    OnOccupantChanged(slot->Occupant());
}

void LocalPlayerObserver::OnOccupantChanged(const std::optional<EntityId>& thing) {
    ++_changes;
    if (thing)
        RaiseHeldChanged(*thing).Forget();
    else
        _heldChanged.Raise(nullptr);
}

Task<> LocalPlayerObserver::RaiseHeldChanged(EntityId thing) {
    const int change = _changes;
    co_await _entitySystem->WaitForComponent<HoldableComponent>(thing);
    if (change == _changes)
        _heldChanged.Raise(_entitySystem->TryGet(thing));
}

}

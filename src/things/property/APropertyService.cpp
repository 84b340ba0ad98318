#include "things/property/APropertyService.h"

#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "session/features/EntityFeature.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/ItemComponent.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using namespace Engine;
using namespace Components;
using Utils::ServiceLocator;

APropertyService::APropertyService()
    : _playerService(ServiceLocator::Get<Player::PlayerService>())
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>())
    , _entitySystem(ServiceLocator::Get<EntitySystem>()) {}

void APropertyService::Cleanup() {
    _owned.Clear();
    _made.Clear();
    _source.Cancel();
    _source = CancellationSource();
}

// --- Whose ---

void APropertyService::Add(const EntityId& owner, const EntityId& thing) {
    _owned.Set(owner, thing);
    _added.Raise(owner, thing);
}

void APropertyService::Remove(const EntityId& owner) {
    const EntityId* thing = _owned.Find(owner);
    if (!thing)
        return;
    _removed.Raise(owner, EntityId(*thing));
    _owned.Remove(owner);
}

// --- The local player's ---

bool APropertyService::LocalPlayerHasOne() const {
    return _owned.Contains(_playerService->GetLocalPlayer()->Entity()->Id());
}

const EntityId& APropertyService::OfLocalPlayer() const {
    return _owned.At(_playerService->GetLocalPlayer()->Entity()->Id());
}

Ref<ItemSystem::AItem> APropertyService::ItemOfLocalPlayer() const {
    return LocalPlayerHasOne() ? _entitySystem->Get(OfLocalPlayer())->GetComponent<ItemComponent>()->Item
                               : nullptr;
}

void APropertyService::RequestLockChange() const {
    const EntityId& id = OfLocalPlayer();
    const bool isLocked = _entitySystem->Get(id)->GetComponent<LockableComponent>()->Lock();
    _connectionController->Connection()->Entity->SendLockUpdate(id, !isLocked);
}

Task<> APropertyService::WaitUntilLocalPlayerHasNone() {
    return WaitUntilTask([this] { return !LocalPlayerHasOne(); }, _source.Token());
}

// --- Objects ---

EntitySystem::Components APropertyService::ComponentsFor(
    const Ref<ItemSystem::AItem>& item, const Ref<AEntityComponent>& place) {
    constexpr int NoMusic = -1;
    return {Make<EntityColorComponent>(Color::White), Make<LockableComponent>(false), place,
        Make<PublicOwnerComponent>(std::nullopt), Make<AudioSourceComponent>(NoMusic),
        Make<ItemComponent>(item)};
}

APropertyService::Making APropertyService::Keep(
    const EntityId& id, const Ref<EntitySystem>& entities, Making making) {
    // A failure may have removed it already.
    const Ref<EntityActor> actor = entities->TryGet(id);
    if (!actor || making.IsCompleted())
        return making;
    _made.Set(id, {actor, making});
    // Another entity may have got the id since.
    actor->Removed().Subscribe(this, [this, id, entity = actor.Get()] {
        if (const Made* made = _made.Find(id); made && made->Actor.Get() == entity)
            _made.Remove(id);
    });
    return making;
}

}

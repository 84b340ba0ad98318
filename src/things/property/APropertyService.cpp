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
    _creations.Clear();
    _source.Cancel();
    _source = CancellationSource();
}

// --- Ownership ---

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

// --- The local player's property ---

bool APropertyService::LocalPlayerHasProperty() const {
    const auto& player = _playerService->TryGetLocalPlayer();
    return player && _owned.Contains(player->Entity()->Id());
}

const EntityId& APropertyService::PropertyOfLocalPlayer() const {
    return _owned.At(_playerService->GetLocalPlayer()->Entity()->Id());
}

Ref<ItemSystem::AItem> APropertyService::ItemOfLocalPlayer() const {
    return LocalPlayerHasProperty()
               ? _entitySystem->Get(PropertyOfLocalPlayer())->GetComponent<ItemComponent>()->Item
               : nullptr;
}

void APropertyService::RequestLockChange() const {
    const EntityId& id = PropertyOfLocalPlayer();
    const bool isLocked = _entitySystem->Get(id)->GetComponent<LockableComponent>()->Lock();
    _connectionController->Connection()->Entity->SendLockUpdate(id, !isLocked);
}

Task<> APropertyService::WaitUntilLocalPlayerHasNone() {
    co_await WaitUntilTask([this] { return !LocalPlayerHasProperty(); }, _source.Token());
    if (!_playerService->TryGetLocalPlayer())
        throw CancelledError();
}

// --- Objects ---

EntitySystem::Components APropertyService::ComponentsFor(
    const Ref<ItemSystem::AItem>& item, const Ref<AEntityComponent>& place) {
    constexpr int NoMusic = -1;
    return {Make<EntityColorComponent>(Color::White), Make<LockableComponent>(false), place,
        Make<PublicOwnerComponent>(std::nullopt), Make<AudioSourceComponent>(NoMusic),
        Make<ItemComponent>(item)};
}

APropertyService::CreationTask APropertyService::TrackUntilRemoved(
    const EntityId& id, const Ref<EntitySystem>& entities, CreationTask creation) {
    // A failed creation may have removed the entity already.
    const Ref<EntityActor> actor = entities->TryGet(id);
    if (!actor || creation.IsCompleted())
        return creation;
    _creations.Set(id, {actor, creation});
    // Another entity may have taken over the id since.
    actor->Removed().Subscribe(this, [this, id, entity = actor.Get()] {
        if (const Creation* known = _creations.Find(id); known && known->Actor.Get() == entity)
            _creations.Remove(id);
    });
    return creation;
}

}

#include "player/minimap/MapService.h"

#include "foundation/services/ServiceLocator.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;

void MapService::RegisterForMinimap(
    IconType iconType, const EntityId& id, const std::optional<EntityId>& extras) {
    const Ref<EntityActor> actor = Utils::ServiceLocator::Get<Entities::EntitySystem>()->TryGet(id);
    if (!actor)
        return;
    const auto add = [&](Records& records, const Registered& registered) {
        records.Set(id, {actor, {}});
        registered.Raise(actor);
    };
    switch (iconType) {
    case IconType::LOCAL_PLAYER:
        _localPlayerData = {actor, {}};
        break;
    case IconType::REMOTE_PLAYER:
        add(_remotePlayersDictionary, _onPlayerRegistered);
        break;
    case IconType::HOUSE:
        if (!extras)
            throw ArgumentNullError("extras");
        _housesDictionary.Set(id, {actor, {}});
        _houseOwners.Set(id, *extras);
        _onHouseRegistered.Raise(actor, *extras);
        break;
    case IconType::ENEMY:
        add(_enemiesDictionary, _onEnemyRegistered);
        break;
    case IconType::DELIVERY_SPOT:
        add(_deliverySpotDictionary, _onDeliverySpotRegistered);
        break;
    case IconType::QUEST_GIVER:
        add(_questGiverDictionary, _onQuestRegistered);
        break;
    }
}

void MapService::UnregisterForMinimap(IconType type, const EntityId& id) {
    const auto remove = [&](Records& records, const Unregistered& unregistered) {
        records.Remove(id);
        unregistered.Raise(id);
    };
    switch (type) {
    case IconType::LOCAL_PLAYER:
        _onLocalPlayerUnregistered.Raise();
        break;
    case IconType::REMOTE_PLAYER:
        remove(_remotePlayersDictionary, _onPlayerUnregistered);
        break;
    case IconType::HOUSE:
        _houseOwners.Remove(id);
        remove(_housesDictionary, _onHouseUnregistered);
        break;
    case IconType::ENEMY:
        remove(_enemiesDictionary, _onEnemyUnregistered);
        break;
    case IconType::DELIVERY_SPOT:
        remove(_deliverySpotDictionary, _onDeliverySpotUnregistered);
        break;
    case IconType::QUEST_GIVER:
        remove(_questGiverDictionary, _onQuestUnregistered);
        break;
    }
}

void MapService::Dispose() {
    _remotePlayersDictionary.Clear();
    _housesDictionary.Clear();
    _houseOwners.Clear();
    _enemiesDictionary.Clear();
    _deliverySpotDictionary.Clear();
    _questGiverDictionary.Clear();
}

}

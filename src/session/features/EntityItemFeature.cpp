#include "session/features/EntityItemFeature.h"

#include "protocol/entity.pb.h"
#include "world/entities/EntitySystemExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

EntityItemFeature::EntityItemFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::EntityCreated, &EntityItemFeature::OnCreated);
    OnRoom(EventKeys::InitialEntityState, &EntityItemFeature::OnEntities);
    OnRoom(EventKeys::EntityDestroyed, &EntityItemFeature::OnDestroyed);
}

void EntityItemFeature::OnCreated(const Generated::EntityCreated& message) {
    Entities::EntitySystemExtensions::CreateFromItem(
        _entitySystem, EntityId(message.entityid()), message.itemid())
        .Forget();
}

void EntityItemFeature::OnEntities(const Generated::InitialEntityState& message) {
    for (const auto& entity : message.entities())
        OnCreated(entity);
}

void EntityItemFeature::OnDestroyed(const Generated::EntityDestroyed& message) {
    _entitySystem->RemoveEntity(EntityId(message.entityid()));
}

void EntityItemFeature::SendDestroy(const EntityId& held, const EntityId& handSlotEntityId) const {
    Generated::UpdateEntitySlotRequest slot;
    slot.set_entityid(handSlotEntityId.ToString());
    slot.set_placeable(held.ToString());
    SendToRoom(EventKeys::UpdateEntitySlotRequest, slot);
    Generated::EntityDestroyed destroyed;
    destroyed.set_entityid(held.ToString());
    SendToRoom(EventKeys::EntityDestroyed, destroyed);
}

}

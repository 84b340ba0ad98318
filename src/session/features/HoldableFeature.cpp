#include "session/features/HoldableFeature.h"

#include "protocol/entity.pb.h"
#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

HoldableFeature::HoldableFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

void HoldableFeature::SendHoldEntity(int item, const EntityId& holder) const {
    Generated::HoldEntity message;
    message.set_itemid(item);
    message.set_handslotentityid(holder.ToString());
    SendToRoom(EventKeys::HoldEntity, message);
}

void HoldableFeature::SendHoldExistingEntity(const EntityId& held, const EntityId& holder) const {
    Generated::HoldExistingEntity message;
    message.set_entityid(held.ToString());
    message.set_handslotentity(holder.ToString());
    SendToRoom(EventKeys::HoldExistingEntity, message);
}

void HoldableFeature::SendDropEntity(const EntityId& held, const EntityId& handSlotEntityId,
    const Engine::Vector3& worldPosition, const Engine::Vector3& worldRotationEuler) const {
    Generated::DropEntity message;
    message.set_entityid(held.ToString());
    message.set_handslotentityid(handSlotEntityId.ToString());
    *message.mutable_transform() = ProtobufExtensions::ToProtobuf(worldPosition, worldRotationEuler);
    SendToRoom(EventKeys::DropEntity, message);
}

}

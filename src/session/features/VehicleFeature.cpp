#include "session/features/VehicleFeature.h"

#include "protocol/entity.pb.h"
#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

VehicleFeature::VehicleFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

void VehicleFeature::SendSpawnVehicle(const Engine::Color32& color, int item,
    const Engine::Vector3& worldPosition, const Engine::Vector3& worldRotationEuler) const {
    Generated::CreateVehicleRequest message;
    message.set_color(ProtobufExtensions::ToProtobuf(color));
    message.set_itemid(item);
    *message.mutable_transform() = ProtobufExtensions::ToProtobuf(worldPosition, worldRotationEuler);
    SendToRoom(EventKeys::CreateVehicleRequest, message);
}

void VehicleFeature::SendDestroyVehicle(const EntityId& entityId) const {
    Generated::DestroyVehicleRequest message;
    message.set_entityid(entityId.ToString());
    SendToRoom(EventKeys::DestroyVehicleRequest, message);
}

}

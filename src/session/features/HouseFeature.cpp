#include "session/features/HouseFeature.h"

#include "protocol/entity.pb.h"
#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

HouseFeature::HouseFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

void HouseFeature::SendSpawnHouse(const Engine::Color32& color, int item, const EntityId& slotId) const {
    Generated::CreateHouseRequest message;
    message.set_color(ProtobufExtensions::ToProtobuf(color));
    message.set_itemid(item);
    message.set_slotid(slotId.ToString());
    SendToRoom(EventKeys::CreateHouseRequest, message);
}

void HouseFeature::SendDestroyHouse(const EntityId& id) const {
    Generated::DestroyHouse message;
    message.set_entityid(id.ToString());
    SendToRoom(EventKeys::DestroyHouse, message);
}

void HouseFeature::SendDestroyThings(const std::vector<EntityId>& things) const {
    for (const EntityId& thing : things) {
        Generated::EntityDestroyed message;
        message.set_entityid(thing.ToString());
        SendToRoom(EventKeys::EntityDestroyed, message);
    }
}

}

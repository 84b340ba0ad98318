#include "boot/RandomPlayer.h"
#include "content/items/HouseItems.h"
#include "content/items/VehicleItems.h"
#include "content/vehicles/Road.h"
#include "localserver/PrivateServers.h"
#include "protocol/entity.pb.h"
#include "session/features/ChatFeature.h"
#include "session/features/HouseFeature.h"
#include "session/features/VehicleFeature.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "things/slots/SlotController.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

std::string RandomPlayer::PropertyOfNeighbor(int kind) {
    return Servers.Locked([&](LocalServer::Rooms& rooms) -> std::string {
        const std::string userId = _neighbor->Session->UserId.ToString();
        const LocalServer::Player* const player = rooms.Find(userId);
        if (!player)
            return "";
        for (const auto& [id, entity] : player->Room->Entities) {
            if (entity.Owner == userId && entity.Item.value_or(0) / LocalServer::ItemsPerKind == kind)
                return id;
        }
        return "";
    });
}

bool RandomPlayer::SeeNeighborsCar() {
    if (!_isNeighborHere)
        return false;
    const auto vehicles = Make<Server::Features::VehicleFeature>(_neighbor->Server);
    if (const std::string car = PropertyOfNeighbor(LocalServer::VehicleKind); !car.empty())
        vehicles->SendDestroyVehicle(Entities::EntityId(car));
    else
        vehicles->SendSpawnVehicle(Color32(255, 255, 255),
            Pick(AssetOf(Content::BuildVehicleItems).Items)->Id(),
            Content::Vehicles::RoadAt(static_cast<float>(Number(200))).Position, Vector3(0));
    return true;
}

bool RandomPlayer::SeeNeighborsHouse() {
    const auto& plots = ServiceLocator::Get<House::HouseService>()->Terrains();
    if (!_isNeighborHere || plots.empty())
        return false;
    const auto houses = Make<Server::Features::HouseFeature>(_neighbor->Server);
    if (const std::string house = PropertyOfNeighbor(LocalServer::HouseKind); !house.empty())
        houses->SendDestroyHouse(Entities::EntityId(house));
    else
        houses->SendSpawnHouse(Color32(255, 255, 255), Pick(AssetOf(Content::BuildHouseItems).Items)->Id(),
            Pick(plots)->SlotId());
    return true;
}

bool RandomPlayer::SeeNeighborSitDown() {
    const auto seats = FindAll<SlotSystem::SlotController>();
    if (!_isNeighborHere || seats.empty())
        return false;
    Server::Generated::UpdateEntitySlotRequest request;
    request.set_entityid(Pick(seats)->Id().ToString());
    request.set_placeable(Servers.Locked(
        [&](LocalServer::Rooms& rooms) { return rooms.EntityOf(_neighbor->Session->UserId.ToString()); }));
    request.set_occupying(true);
    _neighbor->Server->SendRoomMessage(Server::EventKeys::UpdateEntitySlotRequest,
        BytesOf(request.SerializeAsString()), Gravelwing::Delivery::Reliable);
    return true;
}

bool RandomPlayer::HearNeighbor() {
    if (!_isNeighborHere)
        return false;
    constexpr std::array Lines = {"Hello!", "<size=500>Hello", "\U0001F602"};
    Make<Server::Features::ChatFeature>(_neighbor->Server)
        ->SendChatMessage(Number(2) == 0 ? Server::Generated::ROOM : Server::Generated::LOCAL, Pick(Lines));
    return true;
}

bool RandomPlayer::SeeNeighborLeave() {
    if (!_neighbor)
        return false;
    if (_isNeighborHere)
        _neighbor->Server->Disconnect();
    else
        _neighbor->Server = LogIn(_neighbor->Session);
    _isNeighborHere = !_isNeighborHere;
    return true;
}

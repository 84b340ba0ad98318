#include "things/vehicles/OwnableVehicle.h"

#include "player/players/PlayerService.h"
#include "things/vehicles/VehicleService.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using Utils::ServiceLocator;
using Vehicle::VehicleService;

void OwnableVehicle::Add(const EntityId& owner) {
    const auto player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    if (player && player->Entity()->Id() == owner)
        _ownedByLocalPlayer = true;
    ServiceLocator::Get<VehicleService>()->AddVehicle(owner, Id());
}

void OwnableVehicle::Remove(const EntityId& owner) {
    if (const auto vehicles = ServiceLocator::TryGet<VehicleService>())
        vehicles->RemoveVehicle(owner);
}

}

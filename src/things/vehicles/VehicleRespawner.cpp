#include "things/vehicles/VehicleRespawner.h"

#include "things/vehicles/Vehicle.h"
#include "things/vehicles/VehicleService.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;
using Utils::ServiceLocator;

void VehicleRespawner::OnTriggerEntered(Collider& collider) {
    const auto players = ServiceLocator::Get<Player::PlayerService>();
    const auto& player = players->TryGetLocalPlayer();
    const Handle<Vehicle> vehicle = collider.GetInParents<Vehicle>();
    if (!vehicle || !player)
        return;
    const EntityId& id = player->Entity()->Id();
    if (vehicle->Carries(id))
        players->RespawnPlayer();
    const auto vehicles = ServiceLocator::Get<VehicleService>();
    const EntityId* const own = vehicles->VehicleByPlayer().Find(id);
    if (own && *own == vehicle->Id())
        vehicles->RequestDestroy();
}

}

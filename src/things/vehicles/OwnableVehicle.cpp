#include "things/vehicles/OwnableVehicle.h"

#include "player/players/PlayerService.h"
#include "things/vehicles/VehicleService.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using Engine::Ref;
using Utils::ServiceLocator;
using Vehicle::VehicleService;

void OwnableVehicle::OnStarted() {
    ServiceLocator::Get<Player::PlayerService>()->PlayerAdded().Subscribe(
        this, &OwnableVehicle::OnPlayerAdded);
}

// The server may announce the owner before the local player exists.
void OwnableVehicle::OnPlayerAdded(const Ref<Player::APlayerController>& player) {
    if (Owner() == player->Entity()->Id() && dynamic_cast<Player::LocalPlayerController*>(player.Get()))
        _ownedByLocalPlayer = true;
}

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

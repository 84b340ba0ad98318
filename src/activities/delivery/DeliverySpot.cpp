/*
 * Switches a delivery place and its map icon on and off together, and reports the player's
 * arrival. It doesn't judge the arrival: DeliveryActivity subscribes to the event and decides
 * whether it counts.
 */
#include "activities/delivery/DeliverySpot.h"

#include "engine/physics/Collider.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using namespace Engine;
using Minimap::MapService;
using Utils::ServiceLocator;

Task<> DeliverySpot::RegisterAndHide() {
    co_await _entity->Register(_entity->Id());
    // The spot may have been destroyed while the registration was awaited.
    if (!IsDestroyed())
        Node().SetActive(false);
}

void DeliverySpot::TurnSpotOn() {
    Node().SetActive(true);
    ServiceLocator::Get<MapService>()->RegisterForMinimap(MapService::IconType::DELIVERY_SPOT, _entity->Id());
}

void DeliverySpot::TurnSpotOff() {
    Node().SetActive(false);
    ServiceLocator::Get<MapService>()->UnregisterForMinimap(
        MapService::IconType::DELIVERY_SPOT, _entity->Id());
}

void DeliverySpot::OnTriggerEntered(Collider& collider) {
    if (collider.Node().Tag() == "Player")
        _playerMadeTheDelivery.Raise(
            ServiceLocator::Get<Gameplay::Player::PlayerService>()->GetLocalPlayer(), *this);
}

void DeliverySpot::OnDestroyed() {
    // Removes the icon of a spot that is destroyed while it is a target. The map service may
    // already be gone, hence TryGet.
    if (const auto map = ServiceLocator::TryGet<MapService>())
        map->UnregisterForMinimap(MapService::IconType::DELIVERY_SPOT, _entity->Id());
}

}

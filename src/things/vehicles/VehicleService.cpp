#include "things/vehicles/VehicleService.h"

#include "engine/core/Clock.h"
#include "player/players/PlayerService.h"
#include "session/features/VehicleFeature.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;
using Entities::Components::TransformComponent;

VehicleService::VehicleService()
    : _lastSpawnedVehicleTime(Clock::RealTime() - VEHICLE_SPAWN_COOLDOWN_TIME) {}

float VehicleService::VehicleCooldown() const {
    return static_cast<float>(_lastSpawnedVehicleTime - Clock::RealTime() + VEHICLE_SPAWN_COOLDOWN_TIME);
}

Task<VehicleService::VehicleSpawnResponse> VehicleService::RequestSpawn(Ref<VehicleItem> item) {
    if (const auto current = ItemOfLocalPlayer(); current && current->Id() == item->Id())
        co_return VehicleSpawnResponse::Success;
    if (VehicleCooldown() > 0)
        co_return VehicleSpawnResponse::Cooldown;
    const auto connection = Connections()->Connection();
    const auto& player = Players()->TryGetLocalPlayer();
    if (!connection || !player)
        throw CancelledError();
    const Transform& body = player->CharacterController()->Transform();
    const std::optional<Vector3> street = FindStreet(body);
    if (!street)
        co_return VehicleSpawnResponse::InvalidArea;
    const Vector3 euler = body.Euler() + Vector3(0, 90, 0);
    if (LocalPlayerHasProperty())
        RequestDestroy();
    co_await WaitUntilLocalPlayerHasNone();
    // Another request may have been sent during the wait.
    if (VehicleCooldown() > 0)
        co_return VehicleSpawnResponse::Cooldown;
    connection->Vehicle->SendSpawnVehicle(item->DefaultColor, item->Id(), *street, euler);
    _lastSpawnedVehicleTime = Clock::RealTime();
    co_return VehicleSpawnResponse::Success;
}

std::optional<Vector3> VehicleService::FindStreet(const Transform& body) {
    const Ray down{body.Position() + Axis::Up * 10.0f + body.Forward() * 5.0f, -Axis::Up};
    const int count = Physics::SphereCast(down, 5, _hits, 10);
    std::optional<Vector3> highest;
    for (const RaycastHit& hit : std::span(_hits).first(static_cast<std::size_t>(count))) {
        if (hit.Collider->Node().Tag() == "Street" && !(highest && highest->y > hit.Point.y))
            highest = hit.Point;
    }
    return highest;
}

void VehicleService::RequestDestroy() const {
    Connections()->Connection()->Vehicle->SendDestroyVehicle(GetLocalVehicle());
}

Task<Ref<Entities::EntityActor>> VehicleService::CreateVehicleItem(
    const Ref<VehicleItem>& item, const Ref<Entities::EntitySystem>& system, const EntityId& id) {
    return CreateOnce(
        item, system, id, Make<TransformComponent>(), Format("Item ItemId={0} {1}", item->Id(), id));
}

}

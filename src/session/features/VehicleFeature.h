#pragma once

#include "engine/values/Math.h"
#include "session/features/Feature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Asks the server to create and remove vehicles.
class VehicleFeature final : public Feature {
public:
    explicit VehicleFeature(Engine::Ref<IServer> server);

    void SendSpawnVehicle(const Engine::Color32& color, int item, const Engine::Vector3& worldPosition,
        const Engine::Vector3& worldRotationEuler) const;
    void SendDestroyVehicle(const EntityId& entityId) const;
};

}

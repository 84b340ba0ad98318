#pragma once

#include "engine/values/Math.h"
#include "session/features/Feature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Asks the server to create and remove houses, and what lies in them.
class HouseFeature final : public Feature {
public:
    explicit HouseFeature(Engine::Ref<IServer> server);

    void SendSpawnHouse(const Engine::Color32& color, int item, const EntityId& slotId) const;
    void SendDestroyHouse(const EntityId& id) const;
    // Removes things that lay in a house.
    void SendDestroyThings(const std::vector<EntityId>& things) const;
};

}

#pragma once

#include "engine/values/Math.h"
#include "session/features/Feature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Asks the server to put things into hands and to drop them.
class HoldableFeature final : public Feature {
public:
    explicit HoldableFeature(Engine::Ref<IServer> server);

    // Creates a thing from an item that the player has, and puts it into the hand slot.
    void SendHoldEntity(int item, const EntityId& holder) const;
    // Puts a thing that lies in the world into the hand slot.
    void SendHoldExistingEntity(const EntityId& held, const EntityId& holder) const;
    void SendDropEntity(const EntityId& held, const EntityId& handSlotEntityId,
        const Engine::Vector3& worldPosition, const Engine::Vector3& worldRotationEuler) const;
};

}

#pragma once

#include "engine/values/Math.h"
#include "session/features/Feature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// What goes into hands and out of them.
class HoldableFeature final : public Feature {
public:
    explicit HoldableFeature(Engine::Ref<IServer> server);

    // Takes a new thing, of an item that the player has, into a hand.
    void SendHoldEntity(int item, const EntityId& holder) const;
    // Takes a thing that lies in the world.
    void SendHoldExistingEntity(const EntityId& held, const EntityId& holder) const;
    void SendDropEntity(const EntityId& held, const EntityId& handSlotEntityId,
        const Engine::Vector3& worldPosition, const Engine::Vector3& worldRotationEuler) const;
};

}

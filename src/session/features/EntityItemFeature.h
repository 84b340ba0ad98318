#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Creates and removes entities that are made from items.
class EntityItemFeature final : public EntityDispatchingFeature {
public:
    explicit EntityItemFeature(Engine::Ref<IServer> server);

    // Empties the hand slot, then destroys the entity that it held.
    void SendDestroy(const EntityId& held, const EntityId& handSlotEntityId) const;

private:
    void OnCreated(const Generated::EntityCreated& message);
    void OnEntities(const Generated::InitialEntityState& message);
    void OnDestroyed(const Generated::EntityDestroyed& message);
};

}

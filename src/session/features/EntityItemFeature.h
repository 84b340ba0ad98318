#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Things that come into the world and go, by their items.
class EntityItemFeature final : public EntityDispatchingFeature {
public:
    explicit EntityItemFeature(Engine::Ref<IServer> server);

    // Empties the hand, then destroys what it held.
    void SendDestroy(const EntityId& held, const EntityId& handSlotEntityId) const;

private:
    void OnCreated(const Generated::EntityCreated& message);
    void OnEntities(const Generated::InitialEntityState& message);
    void OnDestroyed(const Generated::EntityDestroyed& message);
};

}

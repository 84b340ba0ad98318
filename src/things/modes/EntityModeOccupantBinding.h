#pragma once

#include "engine/scene/Component.h"
#include "session/connection/ServerConnection.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Requests another mode when its entity is attached to a vessel or detached, as for a lamp that goes out when
// a player takes it up.
class EntityModeOccupantBinding final : public Engine::Component, public IEntityPartController {
public:
    // A negative mode requests nothing.
    int _modeWhenAttached = 0;
    int _modeWhenDetached = 0;

    void Initialize(EntityActor& actor) override;

private:
    void OnVesselChanged(const Components::OccupantComponent::Optional& vessel);

    EntityId _id;
    Engine::Ref<Server::ServerConnection> _connection;
};

}

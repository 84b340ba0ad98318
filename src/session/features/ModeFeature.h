#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Sends and receives the modes of entities: doors, switches and things in hands.
class ModeFeature final : public EntityDispatchingFeature {
public:
    explicit ModeFeature(Engine::Ref<IServer> server);

    // Requests a mode for an entity. The new mode comes back from the server like any other change.
    void SendModeChange(const EntityId& entityId, int state) const;
    // Like SendModeChange, for an entity that has an owner.
    void SendInteractableModeChange(const EntityId& entityId, int state, const std::string& owner) const;

private:
    void OnModes(const Generated::InitialModeState& message);
    void OnMode(const Generated::EntityModeUpdated& message);
};

}

#pragma once

#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// What things do: doors, switches, what a hand holds.
class ModeFeature final : public EntityDispatchingFeature {
public:
    explicit ModeFeature(Engine::Ref<IServer> server);

    void SendModeChange(const EntityId& entityId, int state) const;
    // The same for what belongs to somebody. The answer comes like any other change.
    void SendInteractableModeChange(const EntityId& entityId, int state, const std::string& owner) const;

private:
    void OnModes(const Generated::InitialModeState& message);
    void OnMode(const Generated::EntityModeUpdated& message);
};

}

#pragma once

#include "session/features/Feature.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary {

using Gameplay::Entities::EntityId;
using Gameplay::Server::Feature;
using Gameplay::Server::IServer;

// Reports to the server how players set switches, and which entities the switches control.
class WorldInteractionFeature final : public Feature {
public:
    explicit WorldInteractionFeature(Engine::Ref<IServer> server);

    void SendToggleState(const EntityId& actor, const EntityId& toggle,
        const std::vector<std::string>& receivers, bool isOn) const;
};

}

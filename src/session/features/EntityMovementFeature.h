#pragma once

#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour {

// Sends and receives the positions of entities. Since they are sent very often, they are small binary
// records, not messages of the protocol. The callers decide how often they send.
class EntityMovementFeature final : public EntityDispatchingFeature {
public:
    explicit EntityMovementFeature(Engine::Ref<IServer> server);

    void SendLocalPlayerState(const Entities::Components::TransformComponent& state) const;
    // Sends the position of another entity that this client moves.
    void SendEntityState(
        const Entities::EntityId& entityId, const Entities::Components::TransformComponent& state) const;

    enum class Moment : bool { Update, Initial };

    // Reads a compressed batch of positions and passes each one to its entity. Throws at the first record
    // that cannot be read.
    void DecodeCompressedStateBuffer(const Engine::Bytes& data, Moment moment) const;
};

}

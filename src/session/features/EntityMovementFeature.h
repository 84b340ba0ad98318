#pragma once

#include "session/features/EntityDispatchingFeature.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour {

// Where everybody is: the busiest traffic, so small binary records instead of messages. Whoever calls sets
// the pace.
class EntityMovementFeature final : public EntityDispatchingFeature {
public:
    explicit EntityMovementFeature(Engine::Ref<IServer> server);

    void SendLocalPlayerState(const Entities::Components::TransformComponent& state) const;
    // Of another entity that this client moves.
    void SendEntityState(
        const Entities::EntityId& entityId, const Entities::Components::TransformComponent& state) const;

    enum class Moment : bool { Update, Initial };

    // Tells the entities of a batch where they are. Fails at the first record that can't be read.
    void DecodeCompressedStateBuffer(const Engine::Bytes& data, Moment moment) const;
};

}

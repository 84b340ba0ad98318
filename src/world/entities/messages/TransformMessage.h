#pragma once

#include "world/entities/AEntityMessage.h"
#include "world/entities/RemoteEntityState.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The position of an entity: it has moved, or it was there when the player joined.
class TransformMessage final : public AEntityMessage {
public:
    TransformMessage(bool isInitial, Server::DataStructures::RemoteEntityState state)
        : AEntityMessage(state.Id)
        , IsInitial(isInitial)
        , State(std::move(state)) {}

    ComponentType GetComponentType() const override;

    const bool IsInitial;
    const Server::DataStructures::RemoteEntityState State;
};

}

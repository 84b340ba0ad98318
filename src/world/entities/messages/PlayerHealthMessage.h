#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The health of a player has changed. It is in percent.
class PlayerHealthMessage final : public AEntityMessage {
public:
    PlayerHealthMessage(EntityId subject, float health)
        : AEntityMessage(std::move(subject))
        , Health(health) {}

    ComponentType GetComponentType() const override;

    const float Health;
};

}

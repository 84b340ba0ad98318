#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// Whom a house or vehicle belongs to.
class PublicOwnerMessage final : public AEntityMessage {
public:
    PublicOwnerMessage(EntityId subject, EntityId owner)
        : AEntityMessage(std::move(subject))
        , Owner(std::move(owner)) {}

    ComponentType GetComponentType() const override;

    const EntityId Owner;
};

}

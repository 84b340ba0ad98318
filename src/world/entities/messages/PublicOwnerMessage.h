#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The owner of a house or vehicle has changed.
class PublicOwnerMessage final : public AEntityMessage {
public:
    PublicOwnerMessage(EntityId subject, EntityId owner)
        : AEntityMessage(std::move(subject))
        , Owner(std::move(owner)) {}

    ComponentType GetComponentType() const override;

    const EntityId Owner;
};

}

#pragma once

#include "world/entities/AEntityMessage.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// An entity has occupied a slot of a vessel, or left it.
class OccupyMessage final : public AEntityMessage {
public:
    OccupyMessage(EntityId subject, std::optional<EntityId> vessel)
        : AEntityMessage(std::move(subject))
        , Vessel(std::move(vessel)) {}

    ComponentType GetComponentType() const override;

    const std::optional<EntityId> Vessel;
};

}

/*
 * Bundles the mode, health, controller and type of an enemy into one message for
 * EnemyStatusComponent, so that the values arrive together.
 */
#pragma once

#include "world/entities/AEntityMessage.h"
#include "world/entities/EnemyState.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The state of an enemy has changed.
class EnemyStatusMessage final : public AEntityMessage {
public:
    // No argument has a default; pass an empty optional if no entity controls the enemy.
    EnemyStatusMessage(EntityId subject, Shooter::EnemyMode mode, double health,
        std::optional<EntityId> controlledBy, Shooter::EnemyType type)
        : AEntityMessage(std::move(subject))
        , Mode(mode)
        , Health(health)
        , ControlledBy(std::move(controlledBy))
        , Type(type) {}

    ComponentType GetComponentType() const override;

    const Shooter::EnemyMode Mode;
    const double Health;
    const std::optional<EntityId> ControlledBy;
    const Shooter::EnemyType Type;
};

}

#pragma once

#include "world/entities/EntityId.h"

#include <cstdint>

namespace Quenlow::Zimbary::Gameplay::Shooter {

// The part of a body that was hit.
enum class HitboxType : std::int32_t { Body, Arms, Legs, Head };

// Something that weapons can hurt.
class IHitable {
public:
    virtual ~IHitable() = default;

    virtual const Entities::EntityId& Id() const = 0;

    // The cooldown is the weapon's, in milliseconds.
    virtual void ReceiveHit(
        float attackCooldown, int damage, const Engine::Vector3& contactPoint, HitboxType hitboxType) = 0;
};

}

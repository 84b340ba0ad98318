#pragma once

#include "world/entities/EntityId.h"

#include <cstdint>

namespace Quenlow::Zimbary::Gameplay::Shooter {

// The part of a body that was hit.
enum class HitboxType : std::int32_t { Body, Arms, Legs, Head };

// A target that weapons can damage.
class IHitable {
public:
    virtual ~IHitable() = default;

    virtual const Entities::EntityId& Id() const = 0;

    // attackCooldown is the weapon's cooldown in milliseconds.
    virtual void ReceiveHit(
        float attackCooldown, int damage, const Engine::Vector3& contactPoint, HitboxType hitboxType) = 0;
};

}

#pragma once

#include "engine/scene/Component.h"
#include "player/shooter/IHitable.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Marks a collider that weapons can hit: refers to its enemy and the part of his body.
class EnemyHitbox final : public Engine::Component {
public:
    Engine::Handle<IHitable> _enemy;
    HitboxType _hitboxType = HitboxType::Body;

    const Engine::Handle<IHitable>& Enemy() const { return _enemy; }

    HitboxType HitPart() const { return _hitboxType; }
};

}

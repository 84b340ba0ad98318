#pragma once

#include "engine/scene/Component.h"
#include "player/shooter/IHitable.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Beside a collider that weapons hit: tells whose it is, and which part of him.
class EnemyHitbox final : public Engine::Component {
public:
    Engine::Handle<IHitable> _enemy;
    HitboxType _hitboxType = HitboxType::Body;

    const Engine::Handle<IHitable>& Enemy() const { return _enemy; }

    HitboxType HitPart() const { return _hitboxType; }
};

}

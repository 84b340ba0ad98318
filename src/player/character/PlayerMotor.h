#pragma once

#include "avatar/IVelocityProvider.h"
#include "physics/CharacterMotor.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// The motor of the player's own avatar. It also provides the velocity for the avatar's animation.
class PlayerMotor final : public Engine::CharacterMotor, public Animation::IVelocityProvider {
public:
    Engine::Vector3 Velocity() const override { return CharacterMotor::Velocity(); }
};

}

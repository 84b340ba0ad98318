#pragma once

#include "player/players/APlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// The component that creates the controller for a player's scene object.
class IPlayable {
public:
    virtual ~IPlayable() = default;
    // None until the object's entity exists.
    virtual const Engine::Ref<Player::APlayerController>& PlayerController() const = 0;
};

}

#pragma once

#include "player/players/APlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// The part of a player's object that makes his controller.
class IPlayable {
public:
    virtual ~IPlayable() = default;
    // None before the object's entity is there.
    virtual const Engine::Ref<Player::APlayerController>& PlayerController() const = 0;
};

}

/*
 * Looks up the state of the hunt on each call, and answers with none or false while a service is
 * absent.
 */
#pragma once

#include "activities/shooter/ShooterGameService.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// The zone of the hunt in the current room, or none.
inline Engine::Handle<ShooterGameController> CurrentZone() {
    const auto service = Utils::ServiceLocator::TryGet<ShooterGameService>();
    return service ? service->ShooterGameController() : nullptr;
}

inline bool IsLocalPlayerArmed() {
    // A missing service or player is passed on as null, so the answer is false before there is a
    // local player.
    const auto players = Utils::ServiceLocator::TryGet<Player::PlayerService>();
    const auto player = players ? players->TryGetLocalPlayer() : nullptr;
    return player && player->LocalShooterModule()->IsOnShooterMode();
}

}

#pragma once

#include "activities/delivery/DeliveryMinigameService.h"
#include "activities/shooter/hud/CurrentZone.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Whether the local player is on a round that ends if he leaves the room: a hunt, or deliveries.
inline bool IsPlayerOnRound() {
    const auto hunt = Shooter::HUD::CurrentZone();
    const auto deliveries = Utils::ServiceLocator::TryGet<Delivery::DeliveryMinigameService>();
    return (hunt && hunt->IsGameRunning()) || (deliveries && deliveries->IsRunning());
}

// The same, or whether a paid shift ends then.
inline bool IsPlayerBusy() {
    const auto players = Utils::ServiceLocator::TryGet<Player::PlayerService>();
    const auto player = players ? players->TryGetLocalPlayer() : nullptr;
    return IsPlayerOnRound() || (player && player->ActivityTracker()->IsInPaidShift());
}

}

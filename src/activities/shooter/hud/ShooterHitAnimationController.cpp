#include "activities/shooter/hud/ShooterHitAnimationController.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

Engine::Task<> ShooterHitAnimationController::SubscribeToHealth() {
    const auto player =
        co_await Utils::ServiceLocator::Get<Player::PlayerService>()->WaitForLocalPlayer(LifeToken());
    player->PlayerHealthModule()->SubscribeToHealthChanges(
        {this, &ShooterHitAnimationController::OnHealthChanged});
}

}

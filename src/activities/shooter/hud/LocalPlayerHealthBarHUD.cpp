/*
 * Mirrors the local player's health and power-up. Enabling shows the present values and subscribes
 * to changes, and disabling takes the same subscriptions back from the same player.
 */
#include "activities/shooter/hud/LocalPlayerHealthBarHUD.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;

void LocalPlayerHealthBarHUD::OnEnabled() {
    // Kept for OnDisabled, since a new lookup there might give another player or none. Without a
    // player, nothing is shown or subscribed until the component is enabled again.
    _player = Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    if (!_player)
        return;
    const auto& health = _player->PlayerHealthModule();
    const auto& powers = _player->PlayerPowerUpModule();
    // Set by hand, so that the bar is right even before the first change.
    SetHealth(health->CurrentHealthPercent());
    health->SubscribeToHealthChanges({this, &LocalPlayerHealthBarHUD::SetHealth});
    PowerUpChanged(powers->CurrentPowerUp());
    powers->CurrentPowerUpChanged().Subscribe(this, &LocalPlayerHealthBarHUD::PowerUpChanged);
}

void LocalPlayerHealthBarHUD::OnDisabled() {
    if (!_player)
        return;
    _player->PlayerHealthModule()->UnsubscribeToHealthChanges({this, &LocalPlayerHealthBarHUD::SetHealth});
    _player->PlayerPowerUpModule()->CurrentPowerUpChanged().Unsubscribe(
        this, &LocalPlayerHealthBarHUD::PowerUpChanged);
}

void LocalPlayerHealthBarHUD::SetHealth(const float& health) {
    _slider->SetValue(health);
    // The limit itself counts as low: 0.25 shows the warning, 0.26 hides it.
    _lowHealthState->SetActive(health <= LittleHealth);
}

void LocalPlayerHealthBarHUD::PowerUpChanged(const Handle<Player::PowerUp::PlayerPowerUp>& powerUp) {
    // A power-up that doesn't reduce damage hides the effect, just as having none does.
    _armorPowerUpEffect->SetActive(powerUp && powerUp->DamageReductionPercentage() > 0);
}

}

#pragma once

#include "engine/ui/Slider.h"
#include "player/players/LocalPlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Shows the local player's health, and whether his clothes protect him.
class LocalPlayerHealthBarHUD final : public Engine::Component {
public:
    Engine::Handle<Engine::Slider> _slider;
    // Shown when little health is left.
    Engine::Handle<Engine::SceneNode> _lowHealthState;
    Engine::Handle<Engine::SceneNode> _armorPowerUpEffect;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    static constexpr float LittleHealth = 0.25f;

    void SetHealth(const float& health);
    void PowerUpChanged(const Engine::Handle<Player::PowerUp::PlayerPowerUp>& powerUp);

    // The local player when this component was enabled.
    Engine::Handle<Player::LocalPlayerController> _player;
};

}

#pragma once

#include "engine/ui/Slider.h"
#include "player/players/LocalPlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// How well the local player is, and whether his clothes protect him.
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

    // The one who was there when this was switched on.
    Engine::Handle<Player::LocalPlayerController> _player;
};

}

#pragma once

#include "player/players/IPlayable.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// Makes an object with an interpolator another player.
class RemotePlayable final : public Engine::Component,
                             public Entities::IEntityPartController,
                             public IPlayable {
public:
    // What carries name and balloon over the head.
    Engine::Handle<Engine::Transform> _textAboveHeadTransform;
    // May be none.
    Engine::Handle<Shooter::HUD::HealthBar> _healthBar;

    const Engine::Ref<Player::APlayerController>& PlayerController() const override {
        return _playerController;
    }

    void Initialize(Entities::EntityActor& entity) override;

private:
    Engine::Ref<Player::APlayerController> _playerController;
};

}

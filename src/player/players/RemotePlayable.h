#pragma once

#include "player/players/IPlayable.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// Makes an object with an interpolator another player. A tap on its collider shows who he is.
class RemotePlayable final : public Engine::Component,
                             public Entities::Clickable::AClickableEntity,
                             public Entities::IEntityPartController,
                             public IPlayable {
public:
    // With a place for his name.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _showDetailsCommand;
    // What carries name and balloon over the head.
    Engine::Handle<Engine::Transform> _textAboveHeadTransform;
    // May be none.
    Engine::Handle<Shooter::HUD::HealthBar> _healthBar;

    const Engine::Ref<Player::APlayerController>& PlayerController() const override {
        return _playerController;
    }

    // None unless he stands in front.
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void Initialize(Entities::EntityActor& entity) override;
    void OnCreated() override;

private:
    // Whether nothing solid and nobody else is between the camera and where he was tapped.
    bool IsInFront() const;
    void ShowDetails();

    Engine::Ref<Player::APlayerController> _playerController;
};

}

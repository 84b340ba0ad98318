#pragma once

#include "player/players/IPlayable.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// Makes an object with a RemoteInterpolator another player. A tap on his collider opens his card, unless his
// body is hidden.
class RemotePlayable final : public Engine::Component,
                             public Entities::Clickable::AClickableEntity,
                             public Entities::IEntityPartController,
                             public IPlayable {
public:
    // The command's label has a placeholder for his name.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _showDetailsCommand;
    // The parent of the name and the chat balloon.
    Engine::Handle<Engine::Transform> _textAboveHeadTransform;
    // May be none.
    Engine::Handle<Shooter::HUD::HealthBar> _healthBar;

    const Engine::Ref<Player::APlayerController>& PlayerController() const override {
        return _playerController;
    }

    // Empty if he is hidden, or something is in front of him.
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void Initialize(Entities::EntityActor& entity) override;
    void OnCreated() override;

private:
    bool IsHidden() const { return _playerController && _playerController->IsHidden(); }

    // Whether no solid collider and no other player is between the camera and the tapped point.
    bool IsInFront() const;
    void ShowDetails();

    Engine::Ref<Player::APlayerController> _playerController;
};

}

#pragma once

#include "player/players/IPlayable.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// Makes an object with a CharacterController the local player.
class LocalPlayable final : public Engine::Component,
                            public Entities::IEntityPartController,
                            public IPlayable {
public:
    // The parent of the name and the chat balloon.
    Engine::Handle<Engine::Transform> _textAboveHeadTransform;
    int _respawnTimeMilliseconds = 3500;
    // The particle effect for hits that the clothes reduce; may be none.
    Engine::Handle<Engine::SceneNode> _armorParent;

    const Engine::Ref<Player::APlayerController>& PlayerController() const override {
        return _playerController;
    }

    void Initialize(Entities::EntityActor& entity) override;

private:
    Engine::Ref<Player::APlayerController> _playerController;
};

}

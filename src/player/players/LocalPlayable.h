#pragma once

#include "player/players/IPlayable.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Character {

// Makes an object with a character controller the local player.
class LocalPlayable final : public Engine::Component,
                            public Entities::IEntityPartController,
                            public IPlayable {
public:
    // What carries name and balloon over the head.
    Engine::Handle<Engine::Transform> _textAboveHeadTransform;
    int _respawnTimeMilliseconds = 3500;
    // Shows how the clothes take a hit; may be none.
    Engine::Handle<Engine::SceneNode> _armorParent;

    const Engine::Ref<Player::APlayerController>& PlayerController() const override {
        return _playerController;
    }

    void Initialize(Entities::EntityActor& entity) override;

private:
    Engine::Ref<Player::APlayerController> _playerController;
};

}

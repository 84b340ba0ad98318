#pragma once

#include "player/character/CharacterController.h"
#include "player/preview/AnimationSceneMockServer.h"

namespace Quenlow::Zimbary::AnimationPreview {

// Sends an avatar's place whenever the game would.
class AnimationSceneMockClient final : public Engine::Component {
public:
    Engine::Handle<AnimationSceneMockServer> _mockServer;
    Engine::Handle<Gameplay::Character::CharacterController> _local;

    void OnCreated() override {
        _local->MovementStep().Subscribe(
            this, [this](std::uint8_t sequence) { _mockServer->SendMovementData(sequence); });
    }
};

}

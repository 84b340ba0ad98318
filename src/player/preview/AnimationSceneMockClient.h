#pragma once

#include "player/character/CharacterController.h"
#include "player/preview/AnimationSceneMockServer.h"

namespace Quenlow::Zimbary::AnimationPreview {

// Sends an avatar's position to the mock server at the same times as the game does.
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

#pragma once

#include "session/features/WorldInteractionFeature.h"
#include "things/switches/InteractionReceiver.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// Requests that its receivers are on while the local player is in its trigger, and off when he leaves it.
class InteractionToggle final : public Engine::Component, public Entities::IEntityPartController {
public:
    std::vector<Engine::Handle<InteractionReceiver>> _receivers;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;
    void OnStarted() override;
    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnTriggerLeft(Engine::Collider& collider) override;

private:
    void Send(const Engine::Collider& collider, bool isOn) const;

    Engine::Ref<WorldInteractionFeature> _feature;
    Engine::Handle<Player::PlayerService> _service;
    Entities::EntityId _id;
};

}

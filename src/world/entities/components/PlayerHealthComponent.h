#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/PlayerHealthMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The health of a player, in percent.
class PlayerHealthComponent final : public AEntityComponentOf<Messages::PlayerHealthMessage> {
public:
    explicit PlayerHealthComponent(float health)
        : _health(health) {}

    float Health() const { return _health.Value(); }

    // For the local player, whose health is computed on this client.
    void SetHealth(float health) { _health.SetValue(health); }

    Engine::EventPort<void(const float&)>& HealthChanged() { return _health.Changed(); }

    void Execute(const Messages::PlayerHealthMessage& message) override { _health.SetValue(message.Health); }

private:
    Utils::ObservableValue<float> _health;
};

}

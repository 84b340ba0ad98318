#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/EnemyStatusMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The state of an enemy, and the player whose client controls it.
class EnemyStatusComponent final : public AEntityComponentOf<Messages::EnemyStatusMessage> {
public:
    struct Status {
        Shooter::EnemyMode Mode{};
        double Health = 0;
        std::optional<EntityId> ControlledBy;
        Shooter::EnemyType Type{};

        friend bool operator==(const Status&, const Status&) = default;
    };

    EnemyStatusComponent(
        Shooter::EnemyMode mode, double health, std::optional<EntityId> controlledBy, Shooter::EnemyType type)
        : _status({mode, health, std::move(controlledBy), type}) {}

    const Status& CurrentStatus() const { return _status.Value(); }

    Engine::EventPort<void(const Status&)>& StatusChanged() { return _status.Changed(); }

    void Execute(const Messages::EnemyStatusMessage& message) override {
        _status.SetValue({message.Mode, message.Health, message.ControlledBy, message.Type});
    }

private:
    Utils::ObservableValue<Status> _status;
};

}

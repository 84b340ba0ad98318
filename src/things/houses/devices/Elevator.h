#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Brings the player who taps it to another floor, and nobody else.
class Elevator final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;
    // Where he gets out, and where he looks then.
    Engine::Handle<Engine::Transform> _target;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void Ride();
};

}

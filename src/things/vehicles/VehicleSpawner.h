#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// A spot that offers vehicles.
class VehicleSpawner final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override {
        return {_command->GetForComponent(*this, CurrentCollisionData())};
    }
};

}

#pragma once

#include "world/entities/components/TransformComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Makes its object a spawn point for players: an entity with the object's position and rotation.
class SpawnPoint final : public Engine::Component, public Entities::IEntityPartController {
public:
    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override {
        const auto transform = Engine::Make<Entities::Components::TransformComponent>();
        transform->Apply(*this, {Transform().Position(), Transform().Euler()});
        return {transform};
    }
};

}

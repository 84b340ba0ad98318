#pragma once

#include "world/entities/components/TransformComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Makes a place of the scene one where players can begin: an entity that knows where it is and how it is
// turned.
class SpawnPoint final : public Engine::Component, public Entities::IEntityPartController {
public:
    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override {
        const auto place = Engine::Make<Entities::Components::TransformComponent>();
        place->Apply(*this, {Transform().Position(), Transform().Euler()});
        return {place};
    }
};

}

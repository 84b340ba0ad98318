#pragma once

#include "engine/scene/Component.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Base of components that show the mode of their entity.
class AModeController : public Engine::Component, public IEntityPartController {
public:
    std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId&) override {
        return {Engine::Make<Components::ModeComponent>()};
    }

    void Initialize(EntityActor& actor) override;

protected:
    virtual Engine::Task<> OnStateChanged(int state) = 0;
};

}

#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Steps its entity through several modes: each tap asks for the next one.
class EntityModeCycle final : public Engine::Component,
                              public AClickableEntity,
                              public IEntityPartController {
public:
    Engine::Ref<SerializedInteractionCommand> _nextState;
    // After any other mode comes the first of these.
    std::vector<int> _statesToCycle{0};

    std::vector<Engine::Ref<InteractionCommand>> Commands() override;

    void Initialize(EntityActor& actor) override { _actor = actor; }

    void OnStarted() override;

private:
    void AskForNext();

    Engine::Handle<EntityActor> _actor;
};

}

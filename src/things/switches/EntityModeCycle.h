#pragma once

#include "world/commands/ASingleCommandEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Steps its entity through several modes: each tap requests the next one.
class EntityModeCycle final : public ASingleCommandEntity<>, public IEntityPartController {
public:
    // The modes in their order. The first one also follows any mode that is not listed.
    std::vector<int> _statesToCycle{0};

    void Initialize(EntityActor& actor) override { _actor = actor; }

private:
    void OnPerformed() override;

    Engine::Handle<EntityActor> _actor;
};

}

#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// An item that players can pick up. An item in another player's hand is offered too; the server refuses it.
class Grabbable final : public Engine::Component,
                        public Entities::Clickable::AClickableEntity,
                        public Entities::Clickable::ICommandGuard,
                        public Entities::IEntityPartController {
public:
    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    // Refuses an item that lies in a locked house to players outside.
    Entities::Clickable::FilterStatus GetStatus(const Engine::Component& thing) const override;

    void Initialize(Entities::EntityActor& actor) override;

private:
    void Grab();

    Engine::Ref<Entities::Clickable::InteractionCommand> _grabCommand;
    Entities::EntityId _id;
};

}

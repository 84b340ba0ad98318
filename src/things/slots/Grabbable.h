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

    // An item that lies in a house is no part of it, but the house's lock closes it, too.
    Entities::Clickable::FilterStatus GetStatus(const Engine::Component& thing) const override;

    void Initialize(Entities::EntityActor& actor) override;

private:
    void Grab();

    Engine::Ref<Entities::Clickable::InteractionCommand> _grabCommand;
    Entities::EntityId _id;
};

}

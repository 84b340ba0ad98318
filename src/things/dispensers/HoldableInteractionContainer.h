#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A vending machine that offers all holdable items that match its tag filter, each with its icon.
class HoldableInteractionContainer final : public Engine::Component,
                                           public Entities::Clickable::AClickableEntity {
public:
    using InteractionCommand = Entities::Clickable::InteractionCommand;

    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;
    Engine::Handle<TagSystem::TagFilter> _vendingMachineTagFilter;

    // Empty before OnStarted, constant afterwards.
    std::vector<Engine::Ref<InteractionCommand>> Commands() override { return _commands; }

    void OnStarted() override;

private:
    std::vector<Engine::Ref<InteractionCommand>> _commands;
};

}

#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A machine that offers everything in the catalogue that its filter lets through, each thing with its
// picture.
class HoldableInteractionContainer final : public Engine::Component,
                                           public Entities::Clickable::AClickableEntity {
public:
    using InteractionCommand = Entities::Clickable::InteractionCommand;

    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;
    Engine::Handle<TagSystem::TagFilter> _vendingMachineTagFilter;

    // None before the start, then always the same.
    std::vector<Engine::Ref<InteractionCommand>> Commands() override { return _commands; }

    void OnStarted() override;

private:
    std::vector<Engine::Ref<InteractionCommand>> _commands;
};

}

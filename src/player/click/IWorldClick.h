#pragma once

#include "engine/graphics/Camera.h"
#include "world/commands/InteractionCommand.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

using Entities::Clickable::InteractionCommand;

// The highest ranked first.
using InteractionCommands = std::vector<Engine::Ref<InteractionCommand>>;

// A press on the world, for whoever began it and says how it ends. Only the first end counts.
class IWorldClickInteraction {
public:
    virtual ~IWorldClickInteraction() = default;

    // Everything that can be done there.
    virtual const InteractionCommands& Candidates() const = 0;

    // A short press: does the best command, or lets the player choose if there is none.
    virtual void CompleteSingle() = 0;
    // A long press: lets the player choose.
    virtual void CompleteMany() = 0;
};

// Lets the player choose one of several commands. Gives none if he chose nothing.
using WorldClickInteractiveSelectCommandHandler =
    Engine::Callback<Engine::Task<Engine::Ref<InteractionCommand>>(
        const Engine::Ref<const IWorldClickInfo>& click, const InteractionCommands& candidates)>;

// Turns presses on the world into what the objects there let the player do. A service.
class IWorldClick {
public:
    virtual ~IWorldClick() = default;

    // Asks for commands. Each must know by its collision data which of the click's targets it belongs to.
    virtual Engine::EventPort<InteractionCommands(const IWorldClickInfo&)>& Clicked() = 0;

    // Gives none if the ray meets nothing.
    virtual Engine::Ref<IWorldClickInteraction> Begin(Engine::Handle<Engine::Camera> camera,
        const Engine::Ray& ray, WorldClickInteractiveSelectCommandHandler selectHandler) = 0;
};

}

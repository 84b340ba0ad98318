#pragma once

#include "engine/graphics/Camera.h"
#include "world/commands/InteractionCommand.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

using Entities::Clickable::InteractionCommand;
using Entities::Clickable::RayCastCollisionData;
using Entities::Clickable::SerializedInteractionCommand;

// Sorted by rank, highest first.
using InteractionCommands = std::vector<Engine::Ref<InteractionCommand>>;

// A press on the world. The class that began it also reports how it ends; only the first end counts.
class IWorldClickInteraction {
public:
    virtual ~IWorldClickInteraction() = default;

    // All commands that are available there.
    virtual const InteractionCommands& Candidates() const = 0;

    // Ends a short press: performs the best command, or lets the player choose if there is none.
    virtual void CompleteSingle() = 0;
    // Ends a long press: lets the player choose.
    virtual void CompleteMany() = 0;
};

// Lets the player choose one of several commands. Returns none if he cancels.
using WorldClickInteractiveSelectCommandHandler =
    Engine::Callback<Engine::Task<Engine::Ref<InteractionCommand>>(
        const Engine::Ref<const IWorldClickInfo>& click, const InteractionCommands& candidates)>;

// Finds and performs the commands of the objects that the player clicks in the world. A service.
class IWorldClick {
public:
    virtual ~IWorldClick() = default;

    // Raised to collect commands. Each returned command must have the collision data of its target.
    virtual Engine::EventPort<InteractionCommands(const IWorldClickInfo&)>& Clicked() = 0;

    // Returns none if the ray hits nothing, or if there is no local player.
    virtual Engine::Ref<IWorldClickInteraction> Begin(Engine::Handle<Engine::Camera> camera,
        const Engine::Ray& ray, WorldClickInteractiveSelectCommandHandler selectHandler) = 0;

    // Called by an object that is asked for its commands and refuses one. The refused command is no
    // candidate. But if a short press would have performed it, the reason is given instead. Without a press,
    // the reason is given at once.
    virtual void Refuse(const Engine::Ref<const SerializedInteractionCommand>& command,
        const RayCastCollisionData& target, const Engine::Callback<void()>& giveReason) = 0;
};

}

#pragma once

#include "engine/scene/Component.h"
#include "player/click/IWorldClick.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/components/HoldableComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class LocalPlayerController;
}

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A surface that takes what the player holds. It only tells its owner that something was put there, and
// whether that belongs there.
class DropSpot final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    using HoldableComponent = Engine::Ref<Entities::Components::HoldableComponent>;
    using InteractionCommands = InputSystem::WorldClick::Data::InteractionCommands;

    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _dropCommand;

    // The ids of items, for the owner to fill in. With none accepted, everything is.
    std::vector<int> AcceptedDroppableItems;
    std::vector<int> UnacceptedDroppableItems;

    Engine::EventPort<void(const HoldableComponent&)>& OnValidHoldableDropped() { return _onValid; }

    Engine::EventPort<void(const HoldableComponent&)>& OnInvalidHoldableDropped() { return _onInvalid; }

    // The command depends on where on the surface the player taps, so the world's click asks for it.
    InteractionCommands Commands() override { return {}; }

    void OnStarted() override { Begin().Forget(); }

private:
    Engine::Task<> Begin();
    InteractionCommands OnWorldClicked(const Entities::Clickable::IWorldClickInfo& click);
    void OnDropPerformed();
    bool Accepts(int itemId) const;

    Engine::Handle<Player::LocalPlayerController> _localPlayer;
    Engine::Event<void(const HoldableComponent&)> _onValid;
    Engine::Event<void(const HoldableComponent&)> _onInvalid;
};

}

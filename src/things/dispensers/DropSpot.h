#pragma once

#include "engine/scene/Component.h"
#include "player/click/IWorldClick.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/components/HoldableComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class LocalPlayerController;
}

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A surface on which the player can put the item in his hand. It only raises an event for accepted or
// unaccepted items; the owner of the spot acts on it.
class DropSpot final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    using HoldableComponent = Engine::Ref<Entities::Components::HoldableComponent>;
    using InteractionCommands = InputSystem::WorldClick::Data::InteractionCommands;

    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _dropCommand;

    // Item ids, set by the owner of the spot. If AcceptedDroppableItems is empty, every item is accepted.
    std::vector<int> AcceptedDroppableItems;
    std::vector<int> UnacceptedDroppableItems;

    Engine::EventPort<void(const HoldableComponent&)>& OnValidHoldableDropped() { return _onValid; }

    Engine::EventPort<void(const HoldableComponent&)>& OnInvalidHoldableDropped() { return _onInvalid; }

    // None: the drop command depends on the tapped point, so OnWorldClicked offers it.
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

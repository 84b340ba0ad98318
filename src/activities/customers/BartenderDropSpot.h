#pragma once

#include "player/click/IWorldClick.h"
#include "things/dispensers/DropSpot.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

// The surface where a bartender puts down what he has made. It is on the same object as a DropSpot, and puts
// the item where the player has tapped.
class BartenderDropSpot final : public Engine::Component {
public:
    // The items that count as a delivery. Others can be put down, too.
    std::vector<Engine::Ref<ItemSystem::Holdables::HoldableItem>> _acceptedHoldables;

    // Raised with the item's id when an accepted item is put down.
    Engine::EventPort<void(int)>& OnDeliveryAccepted() { return _onDeliveryAccepted; }

    void OnStarted() override;

private:
    using HoldableComponent = WorldInteractions::DropSpot::HoldableComponent;

    InputSystem::WorldClick::Data::InteractionCommands OnWorldClicked(
        const Entities::Clickable::IWorldClickInfo& click);
    void Accept(const HoldableComponent& held);

    void Refuse(const HoldableComponent&) { Release(); }

    void Release() const;

    // The latest tapped point of the surface.
    std::optional<Engine::Vector3> _tapped;
    Engine::Event<void(int)> _onDeliveryAccepted;
};

}

#pragma once

#include "player/click/IWorldClick.h"
#include "things/dispensers/DropSpot.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

// Where a bartender puts down what he has made. It lies beside a DropSpot, and sees to it that the thing ends
// up where the player has tapped.
class BartenderDropSpot final : public Engine::Component {
public:
    // What counts as a delivery; other things can lie there, too.
    std::vector<Engine::Ref<ItemSystem::Holdables::HoldableItem>> _acceptedHoldables;

    // Something that is accepted lies here now; with the item's id.
    Engine::EventPort<void(int)>& OnDeliveryAccepted() { return _onDeliveryAccepted; }

    void OnStarted() override;

private:
    using HoldableComponent = WorldInteractions::DropSpot::HoldableComponent;

    InputSystem::WorldClick::Data::InteractionCommands OnWorldClicked(
        const Entities::Clickable::IWorldClickInfo& click);
    void Accept(const HoldableComponent& held);

    void Refuse(const HoldableComponent&) { Release(); }

    void Release() const;

    // Where the latest tap on the surface was.
    std::optional<Engine::Vector3> _tapped;
    Engine::Event<void(int)> _onDeliveryAccepted;
};

}

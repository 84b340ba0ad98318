/*
 * Offers a command, labelled with the item's name, that gives the player his item and then hides
 * the spot. DeliveryActivity turns the spots on when a round starts.
 */
#include "activities/delivery/GatheringSpot.h"

#include "player/players/PlayerService.h"
#include "things/items/ItemName.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using Entities::Clickable::InteractionCommand;

void GatheringSpot::OnCreated() {
    _gatherCommand->GetForComponent(*this, CurrentCollisionData())
        ->Performed()
        .Subscribe(this, &GatheringSpot::Gather);
}

std::vector<Engine::Ref<InteractionCommand>> GatheringSpot::Commands() {
    return {_gatherCommand->GetForComponent(
        *this, CurrentCollisionData(), {Entities::Clickable::NameOf(*_item)})};
}

void GatheringSpot::Gather() {
    using Origin = Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType;
    // The other types put nothing into the hand; for them the command only hides the spot.
    if (_gatheringType == GatheringType::HoldableSource)
        Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
            _item->Id(), Origin::HoldableSource, true);
    TurnSpotOff();
}

}

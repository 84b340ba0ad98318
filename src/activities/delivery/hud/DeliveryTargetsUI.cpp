/*
 * Matches the round's target buildings to slots by position, so a building's index in _locations
 * is also the index of its icon. The list is copied on enabling, and later deliveries find their
 * slot through it.
 */
#include "activities/delivery/hud/DeliveryTargetsUI.h"

#include "activities/delivery/DeliveryMinigameService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using namespace Engine;
using Utils::ServiceLocator;

void DeliveryTargetsUI::OnCreated() {
    ServiceLocator::Get<DeliveryMinigameService>()->DeliveryDone().Subscribe(
        this, &DeliveryTargetsUI::MarkAsDone);
}

void DeliveryTargetsUI::OnEnabled() {
    const auto service = ServiceLocator::Get<DeliveryMinigameService>();
    if (!service->IsRunning())
        return;
    _locations = service->Controller()->CurrentActivity()->Locations;
    for (std::size_t i = 0; i < _slots.size(); ++i) {
        // With 2 locations and 4 slots, slots 0 and 1 are shown, and 2 and 3 are hidden.
        _slots[i]->Node().SetActive(i < _locations.size());
        if (i < _locations.size())
            _slots[i]->TurnIconFromTypeOn(_locations[i]);
    }
    // Earlier deliveries are marked last, once the list and the icons are in place.
    for (const BuildingType building : service->Controller()->Deliveries())
        MarkAsDone(building);
}

// A building that is not in the list, or whose index has no slot, is ignored.
void DeliveryTargetsUI::MarkAsDone(BuildingType building) {
    const auto found = std::ranges::find(_locations, building);
    const auto index = static_cast<std::size_t>(found - _locations.begin());
    if (found != _locations.end() && index < _slots.size())
        _slots[index]->DeliveryDone();
}

}

/*
 * Connects the list of vehicles to its controller: cell clicks become the screen's own event, and
 * Show makes the controller that OnFrame updates.
 */
#include "things/vehicles/screens/VehicleSelectionScreenView.h"

#include "things/vehicles/screens/VehicleSelectionController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle::Screens {

using namespace Engine;
using ItemSystem::ItemCellView;
using ScreenFlow::ScreenArguments;

void VehicleSelectionScreenView::OnCreated() {
    _scrollView->SubscribeToCells(&ItemCellView::OnSelect, this, &VehicleSelectionScreenView::OnItemSelected);
}

Routine VehicleSelectionScreenView::Show(ScreenArguments) {
    SetController(Make<VehicleSelectionController>(*this, *_cooldownView, _filter));
    co_return;
}

void VehicleSelectionScreenView::OnFrame() {
    // There is no controller before Show, which sets this very type.
    if (Controller())
        static_cast<VehicleSelectionController&>(*Controller()).Update();
}

}

#include "content/screens/Screens.h"
#include "content/toolkit/Cells.h"
#include "content/toolkit/Look.h"
#include "things/vehicles/screens/VehicleSelectionScreenView.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Vehicle::Screens::VehicleSelectionScreenView;

namespace {

// Vehicles that every player has.
void BuildFreeVehicles(TagSystem::TagFilter& filter) {
    filter.TagFilters = {{TagSystem::TagListing::GetById(TagSystem::TagId::Default)}};
}

void BuildVehicleSelection(SceneNode& root) {
    auto& view = root.Add<VehicleSelectionScreenView>();
    SceneNode& column = AddLocalizedColumn(root, "VehiclesTitle", "VehiclesText");
    view._scrollView = AddItemList(AddScrollArea(column), 2, {178, 190});
    view._filter = AssetOf(BuildFreeVehicles);
    view._cooldownView = AddCooldown(column, "VehiclesCooldown");
    view._openCloseButton = AddCloseButton(root, {0, 1}, {566, -74});
}

}

void ConfigureVehicles(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Vehicles", BuildVehicleSelection);
    // The player can return here from the store.
    config.CanMoveBackToHere = true;
}

}

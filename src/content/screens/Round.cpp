#include "activities/delivery/hud/DeliveryStartPopup.h"
#include "content/hud/DeliveryPanel.h"
#include "content/parcels/Places.h"
#include "content/screens/Screens.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"

namespace Content {

using namespace Engine;

namespace {

// Builds the popup that describes a delivery round and its targets.
void BuildRound(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 820, "");
    auto& popup = root.Add<Quenlow::Zimbary::Gameplay::Delivery::DeliveryStartPopup>();
    popup._title = column.FindDescendant("Title")->Get<UiText>();
    popup._body = AddText(column, "Text", "", 30, Faded);
    auto& targets = AddWidget<HorizontalLayout>(column, "Targets");
    targets.SetSpacing(14);
    targets.SetPadding({0, 0, 8, 12});
    for (std::size_t i = 0; i < Parcels::Doors.size(); ++i)
        popup._targets.emplace_back(AddBuildingIcon(targets.Node(), 104));
    popup._continueButton = AddButton(column, "Start", "", Clay);
    popup._cancelButton = AddButton(column, "Cancel", "", Leaf);
    popup._continueButtonText = popup._continueButton->GetInChildren<UiText>(Inactive::Included);
    popup._cancelButtonText = popup._cancelButton->GetInChildren<UiText>(Inactive::Included);
}

}

void ConfigureRound(AddressablePopupConfig& config) {
    config.SetName("Round");
    config._asset->_assetReference = BuildRound;
}

}

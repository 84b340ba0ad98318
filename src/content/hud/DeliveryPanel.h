#pragma once

#include "activities/delivery/hud/DeliveryIconHolder.h"
#include "player/hud/HUDState.h"

namespace Content {

// Adds the HUD's parts for a delivery round: a panel in the column of clocks, and a celebration over the
// whole screen when the round is completed. Returns the state that shows them.

Quenlow::Zimbary::Gameplay::HUD::HUDState AddDeliveryPanel(Engine::SceneNode& hud);

// Adds a plate that can show the icon of any one building. It is hidden at first.
Quenlow::Zimbary::Gameplay::Delivery::DeliveryIconHolder& AddBuildingIcon(
    Engine::SceneNode& parent, float size);

}

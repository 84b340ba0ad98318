#pragma once

#include "activities/delivery/hud/DeliveryIconHolder.h"
#include "player/hud/HUDState.h"

namespace Content {

// Adds what a round of deliveries shows on the HUD: a panel in the column of clocks, and the feast at its end
// over everything else. Gives what switches it on.

Quenlow::Zimbary::Gameplay::HUD::HUDState AddDeliveryPanel(Engine::SceneNode& clocks, Engine::SceneNode& hud);

// Adds room for the picture of one building, which is off.
Quenlow::Zimbary::Gameplay::Delivery::DeliveryIconHolder& AddBuildingIcon(
    Engine::SceneNode& parent, float size);

}

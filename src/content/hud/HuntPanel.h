#pragma once

#include "player/hud/HUDState.h"

namespace Content {

// Adds the HUD's parts for a zombie hunt: a panel in the column of clocks, and a warning for a player who
// leaves the zone. Returns the state that shows them.
Quenlow::Zimbary::Gameplay::HUD::HUDState AddHuntPanel(Engine::SceneNode& hud);

}

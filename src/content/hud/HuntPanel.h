#pragma once

#include "player/hud/HUDState.h"

namespace Content {

// Adds what a zombie hunt shows on the HUD: a panel in the column of clocks, and a warning for the player who
// leaves the zone. Gives what switches it on.
Quenlow::Zimbary::Gameplay::HUD::HUDState AddHuntPanel(Engine::SceneNode& clocks, Engine::SceneNode& hud);

}

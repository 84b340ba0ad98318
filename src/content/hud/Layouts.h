#pragma once

#include "player/hud/HUDController.h"

namespace Content {

// Adds a layout of the HUD, which is hidden at first. In each layout, the surface for taps on the world lies
// below the area on which a drag turns the camera, so that a drag does not count as a tap.
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddDesktopLayout(Engine::SceneNode& hud);
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddMobileLayout(Engine::SceneNode& hud);

// Adds what both layouts have: an area over the whole screen on which a drag turns the camera, and the
// buttons that open screens.
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddLayout(Engine::SceneNode& hud, std::string name);

}

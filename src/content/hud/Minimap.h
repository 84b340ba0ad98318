#pragma once

#include "content/screens/Screens.h"

namespace Content {

// Adds the minimap, which becomes less high where there is little room.
void AddMinimap(Engine::SceneNode& hud);

// Configures the screen with the large map, which shows the same as the minimap.
void ConfigureMap(AddressableScreenConfig& config);

}

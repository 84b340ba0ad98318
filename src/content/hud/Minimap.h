#pragma once

#include "content/screens/Screens.h"

namespace Content {

// Adds the small map in the upper left corner.
void AddMinimap(Engine::SceneNode& hud);

// The screen with the large map, which shows what the small one does.
void ConfigureMap(AddressableScreenConfig& config);

}

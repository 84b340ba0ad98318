#pragma once

#include "content/screens/Screens.h"

namespace Content {

// Configures the HUD: the screen over the world with the controls for the player's device.
void ConfigureHud(AddressableScreenConfig& config);

}

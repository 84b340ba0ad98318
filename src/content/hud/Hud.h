#pragma once

#include "content/screens/Screens.h"

namespace Content {

// The screen that lies over the world: what steers the player on this device, and the keys for it.
void ConfigureHud(AddressableScreenConfig& config);

}

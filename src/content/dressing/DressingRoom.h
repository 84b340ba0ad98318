#pragma once

#include "content/screens/Screens.h"

namespace Content {

// Configures the screen on which players change their avatar.
void ConfigureWardrobe(AddressableScreenConfig& config);

// Configures the screen on which new players create their avatar.
void ConfigureAvatarCreation(AddressableScreenConfig& config);

}

#pragma once

#include "content/screens/Screens.h"

namespace Content {

// Where the player changes the avatar that he has.
void ConfigureWardrobe(AddressableScreenConfig& config);

// Where a new player makes one.
void ConfigureAvatarCreation(AddressableScreenConfig& config);

}

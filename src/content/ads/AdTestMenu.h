#pragma once

#include "content/ads/AdNetwork.h"

namespace Content {

// Opens a menu over the game that shows the network's state and lets a developer choose how the next ad
// behaves.
void OpenTestMenu(AdNetwork& network);

}

#pragma once

#include "content/ads/AdNetwork.h"

namespace Content {

// Shows over the game what the network knows, and lets a developer choose what the next ad does.
void OpenTestMenu(AdNetwork& network);

}

#pragma once

#include "content/tour/Tour.h"

namespace Content {

// A screen that opens stacked messages, and a popup for waiting.
void ConfigurePopupsPage(AddressableScreenConfig& config);

// A screen that shows toasts of each kind.
void ConfigureToastsPage(AddressableScreenConfig& config);

}

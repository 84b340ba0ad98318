#pragma once

#include "content/tour/Tour.h"

namespace Content {

// The screen that opens messages over one another, and a popup for waiting.
void ConfigurePopupsPage(AddressableScreenConfig& config);

// Toasts of each kind, one below the other as they come.
void ConfigureToastsPage(AddressableScreenConfig& config);

}

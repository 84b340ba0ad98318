#pragma once

#include "content/toolkit/Toolkit.h"

namespace Content {

// The popup for messages.
void ConfigureMessage(AddressablePopupConfig& config);

// Lies over the screen while something takes its time.
void ConfigureWaiting(AddressablePopupConfig& config);

// The screen that opens messages over one another, and a popup for waiting.
void ConfigurePopupsPage(AddressableScreenConfig& config);

}

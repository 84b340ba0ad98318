#pragma once

#include "content/toolkit/Toolkit.h"

namespace Content {

// The screen that opens messages over one another, and a popup for waiting.
void ConfigurePopupsPage(AddressableScreenConfig& config);

}

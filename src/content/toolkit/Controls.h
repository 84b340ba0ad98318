#pragma once

#include "content/toolkit/Toolkit.h"

namespace Content {

// Three tabs with what can be pressed, dragged and typed into.
void ConfigureControlsPage(AddressableScreenConfig& config);

}

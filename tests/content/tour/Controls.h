#pragma once

#include "content/tour/Tour.h"

namespace Content {

// Three tabs with what can be pressed, dragged and typed into.
void ConfigureControlsPage(AddressableScreenConfig& config);

}

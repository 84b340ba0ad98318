#pragma once

#include "content/tour/Tour.h"

namespace Content {

// Three tabs with controls to press, to drag and to type into.
void ConfigureControlsPage(AddressableScreenConfig& config);

}

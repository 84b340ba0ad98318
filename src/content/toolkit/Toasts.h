#pragma once

#include "content/toolkit/Toolkit.h"

namespace Content {

// Makes and registers the service that shows toasts, in the look of the toolkit.
void StartToasts();

// Toasts of each kind, one below the other as they come.
void ConfigureToastsPage(AddressableScreenConfig& config);

}

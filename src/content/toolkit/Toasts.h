#pragma once

#include "boot/steps/Initializer.h"
#include "content/toolkit/Toolkit.h"

namespace Content {

// The start-up step of the service that shows toasts, in the look of the toolkit.
Engine::Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeToastStep();

// Toasts of each kind, one below the other as they come.
void ConfigureToastsPage(AddressableScreenConfig& config);

}

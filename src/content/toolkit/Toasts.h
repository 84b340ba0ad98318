#pragma once

#include "boot/steps/Initializer.h"

namespace Content {

// The start-up step of the service that shows toasts, in the look of the toolkit.
Engine::Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeToastStep();

}

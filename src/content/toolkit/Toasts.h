#pragma once

#include "boot/steps/Initializer.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Content {

// The start-up step of the service that shows toasts, in the look of the toolkit.
Engine::Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeToastStep();

// That of the service that tells about friends by them.
Engine::Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeFriendToastStep();

// The look of "your request is on its way".
void ConfigureFriendRequestToast(Quenlow::Zimbary::Gameplay::ToastSystem::ToastViewConfig& config);

// The look of a toast that asks something.
void ConfigureQuestion(Quenlow::Zimbary::Gameplay::ToastSystem::ToastViewConfig& config);

}

#pragma once

#include "boot/steps/Initializer.h"
#include "engine/scene/Component.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Content {

// Toasts stand on the lower edge of a screen with this component, because they would hide more below the
// upper one.
class LowToasts final : public Engine::Component {};

// Makes the start-up step of the toast service, with the toasts' templates.
Engine::Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeToastStep();

// Makes the start-up step of the service that reports invitations and friend requests by toasts.
Engine::Ref<Quenlow::Zimbary::Gameplay::Initialization::AStep> MakeFriendToastStep();

// Configures the toast that confirms a sent friend request.
void ConfigureFriendRequestToast(Quenlow::Zimbary::Gameplay::ToastSystem::ToastViewConfig& config);

// Configures a toast that asks the player a question.
void ConfigureQuestion(Quenlow::Zimbary::Gameplay::ToastSystem::ToastViewConfig& config);

}

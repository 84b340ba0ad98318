#pragma once

#include "engine/tasks/Task.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupConfig.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// Invites a player with an anonymous account to register.
class RegistrationRequestPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Handle<Tools::TweenButton> _return;
    Engine::Handle<Tools::TweenButton> _confirm;
    // The config of a RegisterAccountPopup.
    Engine::Handle<ScreenFlow::PopupConfig> _registerScreen;

    Engine::Routine Show(ScreenFlow::ScreenArguments) override { return {}; }

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

    // Closes this popup and the RegisterAccountPopup above it.
    Engine::Task<> AccountRegistered();

private:
    void OnConfirmClicked();

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
};

}

#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Has a link for a new password sent to an e-mail address. The player is told the same whether or not there
// is such an account.
class ResetPasswordPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Onboarding::InputFieldWithError> _emailInput;
    Engine::Handle<Tools::TweenButton> _sendButton;

    // The arguments are the address to begin with, or none.
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

private:
    Engine::Task<> ResetPassword();
    Engine::Task<> ShowResetEmailSent();
    void CloseAll();

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Engine::Handle<Main::ScreenRegistry> _screenRegistry;
    Engine::Handle<ScreenFlow::PopupBase> _waitingPopupInstance;
};

}

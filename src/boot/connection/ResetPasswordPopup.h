#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Requests an e-mail with a link for a new password. The message to the player is the same whether or not the
// account exists.
class ResetPasswordPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Onboarding::InputFieldWithError> _emailInput;
    Engine::Handle<Tools::TweenButton> _sendButton;

    // Its argument is the initial e-mail address, or none.
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

private:
    Engine::Task<> ResetPassword();
    void ShowResetEmailSent();
    void CloseAll();

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Engine::Handle<Main::ScreenRegistry> _screenRegistry;
};

}

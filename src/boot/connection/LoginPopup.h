#pragma once

#include "boot/connection/LoginForm.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/screenflow/PopupConfig.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Lets the player sign in by e-mail, or add an e-mail address to his account. After a success it stays open
// until the callback shows another screen.
class LoginPopup final : public ScreenFlow::PopupBase {
public:
    enum class Type { SignIn = 0, Register = 1 };

    // The popup's argument.
    struct Args {
        Engine::Callback<Engine::Task<>()> SignInSuccessfulCallback;
        LoginPopup::Type Type = LoginPopup::Type::SignIn;
    };

    Engine::Handle<Engine::CanvasGroup> _group;
    Engine::Handle<Tools::TweenButton> _back;
    Engine::Handle<LoginForm> _signInForm;
    Engine::Handle<Tools::TweenButton> _resetPassword;
    Engine::Handle<ScreenFlow::PopupConfig> _resetPasswordPopup;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnStarted() override;

private:
    static constexpr const char* CONNECTION_ORIGIN = "LoginPopup";

    Engine::Task<LoginForm::ResponseType> OnSignInClick();
    Engine::Task<> Submit();
    void OnBackClicked();
    void OnResetPassword();

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Args _args;
};

}

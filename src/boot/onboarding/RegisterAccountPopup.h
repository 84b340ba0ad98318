#pragma once

#include "boot/onboarding/RegisterAccountForm.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// Adds an e-mail address and a password to an anonymous account.
class RegisterAccountPopup final : public ScreenFlow::PopupBase {
public:
    // The popup's argument.
    struct Args {
        // Called after a successful registration. Once it has ended, the popup closes. May be empty.
        Engine::Callback<Engine::Task<>()> OnRegisterAnonymousAccountSuccess;
    };

    Engine::Handle<RegisterAccountForm> _registerForm;
    Engine::Handle<Engine::CanvasGroup> _group;
    Engine::Handle<Tools::TweenButton> _closeButton;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

private:
    Engine::Task<RegisterAccountForm::ResponseType> OnRegisterAccountClick();

    Args _args;
};

}

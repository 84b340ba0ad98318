#pragma once

#include "boot/onboarding/RegisterAccountForm.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

// Gives a player whom only this device knows an e-mail address to sign in by.
class RegisterAccountPopup final : public ScreenFlow::PopupBase {
public:
    // It is shown with one of these.
    struct Args {
        // Whoever asked for it goes on there. It may be empty.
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

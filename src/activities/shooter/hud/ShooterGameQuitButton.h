#pragma once

#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Lets the player quit his round, after a confirmation.
class ShooterGameQuitButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _quitButton;
    Localization::LocalizationKey _confirmationPopupTitleKey;
    Localization::LocalizationKey _confirmationPopupBodyKey;
    // Text of the button that quits the round.
    Localization::LocalizationKey _confirmationPopupLeftButtonKey;
    // Text of the button that continues the round.
    Localization::LocalizationKey _confirmationPopupRightButtonKey;

    void OnCreated() override {
        _quitButton->OnClick().Subscribe(this, &ShooterGameQuitButton::ShowConfirmationPopup);
    }

    // The button is hidden when the round ends, and the question has no meaning any more.
    void OnDisabled() override { CloseConfirmationPopup(); }

private:
    void ShowConfirmationPopup();
    void OnConfirmationPopupShown(const Engine::Handle<ScreenFlow::ScreenBase>& shown);
    void CloseConfirmationPopup();
    void Quit();

    Engine::Handle<ScreenFlow::PopupBase> _confirmationPopup;
};

}

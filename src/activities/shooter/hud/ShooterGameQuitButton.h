#pragma once

#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"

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

private:
    void ShowConfirmationPopup();
};

}

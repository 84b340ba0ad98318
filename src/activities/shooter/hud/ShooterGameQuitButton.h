#pragma once

#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Lets the player give up his round, after a question.
class ShooterGameQuitButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _quitButton;
    Localization::LocalizationKey _confirmationPopupTitleKey;
    Localization::LocalizationKey _confirmationPopupBodyKey;
    // Quits.
    Localization::LocalizationKey _confirmationPopupLeftButtonKey;
    // Goes on.
    Localization::LocalizationKey _confirmationPopupRightButtonKey;

    void OnCreated() override {
        _quitButton->OnClick().Subscribe(this, &ShooterGameQuitButton::ShowConfirmationPopup);
    }

private:
    void ShowConfirmationPopup();
};

}

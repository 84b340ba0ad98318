#include "activities/shooter/hud/ShooterGameQuitButton.h"

#include "activities/shooter/ShooterGameService.h"
#include "ui/popups/GenericPopup.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;
using Gameplay::UI::GenericPopup;
using Utils::ServiceLocator;

void ShooterGameQuitButton::ShowConfirmationPopup() {
    const Callback<void()> close(this, &ShooterGameQuitButton::CloseConfirmationPopup);
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(
        ServiceLocator::Get<Main::ScreenRegistry>()->Generic(),
        GenericPopup::Args(_confirmationPopupTitleKey.Localize(), _confirmationPopupBodyKey.Localize(),
            {_confirmationPopupRightButtonKey.Localize(), close},
            GenericPopup::Args::ButtonInfo(
                _confirmationPopupLeftButtonKey.Localize(), {this, &ShooterGameQuitButton::Quit}),
            close),
        ScreenFlow::WhenBusy::Drop, {this, &ShooterGameQuitButton::OnConfirmationPopupShown});
}

void ShooterGameQuitButton::OnConfirmationPopupShown(const Handle<ScreenFlow::ScreenBase>& shown) {
    _confirmationPopup = shown.As<ScreenFlow::PopupBase>();
    // The round may have ended while the popup was opening.
    if (!IsOn())
        CloseConfirmationPopup();
}

void ShooterGameQuitButton::CloseConfirmationPopup() {
    const auto screens = ServiceLocator::TryGet<ScreenFlow::ScreenManager>();
    if (const auto popup = std::exchange(_confirmationPopup, nullptr); popup && screens && screens->IsOn())
        screens->ClosePopup(popup, {}, ScreenFlow::WhenBusy::Enqueue);
}

void ShooterGameQuitButton::Quit() {
    if (const auto service = ServiceLocator::TryGet<ShooterGameService>())
        service->GameQuit();
    CloseConfirmationPopup();
}

}

#include "activities/shooter/hud/ShooterGameQuitButton.h"

#include "activities/shooter/ShooterGameService.h"
#include "ui/popups/GenericPopup.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;
using Gameplay::UI::GenericPopup;
using Utils::ServiceLocator;

void ShooterGameQuitButton::ShowConfirmationPopup() {
    const Handle<ScreenFlow::ScreenManager> screens = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    // Set once the popup is shown.
    const auto popup = std::make_shared<Handle<ScreenFlow::PopupBase>>();
    const auto close = [screens, popup] { screens->ClosePopup(*popup, {}, ScreenFlow::WhenBusy::Enqueue); };
    const auto quit = [close] {
        if (const auto service = ServiceLocator::TryGet<ShooterGameService>())
            service->GameQuit();
        close();
    };
    screens->SendTrigger(ServiceLocator::Get<Main::ScreenRegistry>()->Generic(),
        GenericPopup::Args(_confirmationPopupTitleKey.Localize(), _confirmationPopupBodyKey.Localize(),
            {_confirmationPopupRightButtonKey.Localize(), close},
            GenericPopup::Args::ButtonInfo(_confirmationPopupLeftButtonKey.Localize(), quit), close),
        ScreenFlow::WhenBusy::Drop,
        [popup](const Handle<ScreenFlow::ScreenBase>& shown) { *popup = shown.As<ScreenFlow::PopupBase>(); });
}

}

/*
 * Resolves a registry key to a config and sends it with its argument to the ScreenManager. The
 * main screen is looked up as a screen and gets a default argument, while the two popups are
 * looked up as popups and get the caller's data moved on to them. One local helper does the
 * sending for all three.
 */
#include "privateserver/screens/PrivateServerScreenBehavior.h"

#include "privateserver/screens/main/PrivateServerScreenData.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen {

using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;

namespace {

// Sends with WhenBusy::Enqueue for all three methods, so a caller can show one popup and close
// another straight after, as CreateServerAsync does.
void Trigger(Engine::Handle<ScreenFlow::UIEntityBaseConfig> config, ScreenFlow::ScreenArguments args) {
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(
        std::move(config), std::move(args), WhenBusy::Enqueue);
}

}

void PrivateServerScreenBehavior::ShowPrivateServerScreen() {
    Trigger(ServiceLocator::Get<Main::ScreenRegistry>()->GetScreenConfig(PRIVATE_SERVER_SCREEN_KEY),
        PrivateServerMainScreen::Data::PrivateServerScreenData());
}

void PrivateServerScreenBehavior::ShowCreatePrivateServerScreen(
    CreatePrivateServerPopup::CreatePrivateServerPopupData popupData) {
    Trigger(ServiceLocator::Get<Main::ScreenRegistry>()->GetPopupConfig(CREATE_PRIVATE_SERVER_SCREEN_KEY),
        std::move(popupData));
}

void PrivateServerScreenBehavior::ShowEditPrivateServerScreen(
    EditPrivateServerPopup::Data::EditPrivateServerViewData popupData) {
    Trigger(ServiceLocator::Get<Main::ScreenRegistry>()->GetPopupConfig(EDIT_PRIVATE_SERVER_SCREEN_KEY),
        std::move(popupData));
}

}

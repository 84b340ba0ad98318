#include "session/connection/VersionUpdateHelper.h"

#include "engine/core/Runtime.h"
#include "engine/device/Links.h"
#include "localization/LocalizationKey.h"
#include "ui/popups/GenericPopup.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using Localization::LocalizationKey;
using Utils::ServiceLocator;

namespace {

constexpr const char* INCOMPATIBLE_VERSION_MESSAGE = "IncompatibleVersionMessage";
constexpr const char* RUNNING_AN_OLD_VERSION_MESSAGE_KEY = "RunningAnOldVersionMessageKey";
constexpr const char* UPDATE_GAME_BUTTON_KEY = "UpdateGameButtonKey";

}

void VersionUpdateHelper::ShowUpdatePopup() {
    const UI::GenericPopup::Args args(
        LocalizationKey(INCOMPATIBLE_VERSION_MESSAGE, "Incompatible game version").Localize(),
        LocalizationKey(RUNNING_AN_OLD_VERSION_MESSAGE_KEY, "You are running an old version of this game.")
            .Localize(),
        {LocalizationKey(UPDATE_GAME_BUTTON_KEY, "Update").Localize(), &VersionUpdateHelper::OpenURL});
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(
        ServiceLocator::Get<Main::ScreenRegistry>()->Generic(), args);
}

void VersionUpdateHelper::OpenURL() {
    Engine::Part<Engine::Links>().OpenWebPage(
        Engine::Part<StorePageSettings>().BaseURL + "/store/apps/details?id=com.quenlow.zimbary");
}

}

#pragma once

#include "engine/values/Format.h"
#include "services/crossapp/CrossAppConfig.h"
#include "services/crossapp/ExternalAppOpenerPlugin.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

class ExternalAppOpen {
public:
    ExternalAppOpen() = delete;

    // Opens the app and passes on the player's id.
    static void OpenCrossApp(
        const CrossAppConfig& crossAppConfig, const std::string& origin, const std::string& userId) {
        VXCore::Plugins::ExternalAppOpener::ExternalAppOpenerPluginFactory::Create()->OpenUrl(origin,
            crossAppConfig.AppPackage(),
            {{"FROM_APP", Engine::Format(crossAppConfig.AppUrlScheme(), userId)}});
    }
};

}

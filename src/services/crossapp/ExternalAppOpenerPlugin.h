#pragma once

#include "foundation/device/PluginAndroid.h"
#include "world/analytics/ExternalAppOpenAnalyticsEvent.h"

namespace VXCore::Plugins::ExternalAppOpener {

using AppExtras = Engine::OrderedMap<std::string, std::string>;

// Opens other apps on the device.
class IExternalAppOpenerPlugin : public Engine::Counted {
public:
    // The origin names the place in the game, for analytics. The extras are passed to the app.
    virtual void OpenUrl(
        const std::string& origin, const std::string& packageName, const AppExtras& extras) = 0;
};

// Opens the app's store page if the app is not installed. Each object serves one request.
class ExternalAppOpenerPluginAndroid final : public IExternalAppOpenerPlugin,
                                             private Vostra::VXCore::Utils::PluginUtils::PluginAndroid {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.externalappopener.interfaces";
    static constexpr const char* ClassName = "ExternalAppOpenerPluginInterface";

    ExternalAppOpenerPluginAndroid()
        : PluginAndroid(PackageName, ClassName) {}

    void OpenUrl(const std::string& origin, const std::string& packageName, const AppExtras& extras) override;

private:
    using ExternalAppOpenAnalyticsEvent =
        Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent::ExternalAppOpenAnalyticsEvent;

    void AppSuccessOpenned(const std::string& message);
    void AppErrorOpenned(const std::string& error);
    void LogOpening(const std::string& openType) const;

    std::string externalAppPackageName;
    Engine::Ref<ExternalAppOpenAnalyticsEvent> analyticsEvent;
};

// Replaces the plug-in during development: only logs.
class ExternalAppOpenerPluginEditor final : public IExternalAppOpenerPlugin {
public:
    void OpenUrl(const std::string& origin, const std::string& packageName, const AppExtras& extras) override;
};

using ExternalAppOpenerPluginFactory =
    Vostra::VXCore::Utils::PluginUtils::PluginFactory<IExternalAppOpenerPlugin,
        ExternalAppOpenerPluginAndroid>;

}

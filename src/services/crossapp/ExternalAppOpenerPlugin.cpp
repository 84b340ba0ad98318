#include "services/crossapp/ExternalAppOpenerPlugin.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Links.h"
#include "session/connection/VersionUpdateHelper.h"

namespace VXCore::Plugins::ExternalAppOpener {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Connection::StorePageSettings;

void ExternalAppOpenerPluginAndroid::OpenUrl(
    const std::string& origin, const std::string& packageName, const AppExtras& extras) {
    externalAppPackageName = packageName;
    analyticsEvent = Make<ExternalAppOpenAnalyticsEvent>(origin, packageName);
    const auto& bridge = Part<PluginBridge>();
    const auto textClass = bridge.Open("java.lang.String");
    const auto map = bridge.Open("java.util.HashMap")->Create({});
    for (const auto& [key, value] : extras)
        map->Call("put", {textClass->Create({key.empty() ? "EmptyKey" : key}),
                             textClass->Create({value.empty() ? "EmptyValue" : value})});
    // The callbacks keep this object alive until the plug-in has answered.
    const Ref<ExternalAppOpenerPluginAndroid> self(this);
    CallAsyncStaticMethod(
        "callExternalApp", [self](const std::string& message) { self->AppSuccessOpenned(message); },
        [self](const std::string& error) { self->AppErrorOpenned(error); }, {packageName, map});
}

void ExternalAppOpenerPluginAndroid::AppSuccessOpenned(const std::string&) {
    LogOpening("app");
}

void ExternalAppOpenerPluginAndroid::AppErrorOpenned(const std::string& error) {
    Log::Warning("Failed to Open URL: " + error);
    LogOpening("store");
    Part<Links>().OpenWebPage(
        Part<StorePageSettings>().BaseURL + "/store/apps/details?id=" + externalAppPackageName);
}

void ExternalAppOpenerPluginAndroid::LogOpening(const std::string& openType) const {
    analyticsEvent->SetOpenType(openType);
    analyticsEvent->Finish();
    analyticsEvent->Send();
}

void ExternalAppOpenerPluginEditor::OpenUrl(
    const std::string& origin, const std::string& packageName, const AppExtras&) {
    Log::Info("[ExternalAppOpenerPluginEditor] origin: " + origin + " app: " + packageName);
}

}

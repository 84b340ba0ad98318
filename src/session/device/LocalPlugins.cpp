#include "session/device/LocalPlugins.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Files.h"
#include "engine/device/Journal.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/ScriptedPlugin.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "session/analytics/AnalyticsLoggers.h"
#include "session/device/BundleCodePlugin.h"
#include "session/device/DeviceInfoPlugin.h"

#include <nlohmann/json.hpp>

namespace Quenlow::Zimbary::Plugins {

using namespace Engine;
using Gameplay::Analytics::HurlonLoggerAndroid;
using HurlonAuthentication::Scripts::DeviceInfo::DeviceInfoPlugin;

namespace {

template <class Plugin>
void Register(Ref<PluginClass> peer) {
    Part<PluginBridge>().Register(
        std::string(Plugin::PackageName) + "." + Plugin::ClassName, std::move(peer));
}

// A random id, which stays the same on this machine and says nothing about the player.
std::string DeviceId() {
    constexpr const char* Key = "com.quenlow.zimbary.DEVICE_ID";
    auto& store = Part<KeyValueStore>();
    if (!store.Has(Key))
        store.SetText(Key, NewGuid());
    return store.GetText(Key);
}

Ref<PluginClass> Device() {
    const auto plugin = Make<ScriptedPlugin>();
    const auto answer = [&](const char* question, std::string (*function)()) {
        plugin->On(question, [function](const PluginArguments&) { return function(); });
    };
    answer("GetSystem", [] { return Part<DeviceInfo>().SystemName(); });
    answer("GetSystemVersion", [] { return Part<DeviceInfo>().SystemVersion(); });
    answer("GetTimeZone", [] { return Part<DeviceInfo>().TimeZone(); });
    answer("GetLanguage", [] { return Part<DeviceInfo>().SystemLanguage(); });
    answer("GetCountry", [] { return Part<DeviceInfo>().SystemCountry(); });
    answer("GetDeviceId", &DeviceId);
    for (const char* unknown : {"GetManufacturer", "GetDeviceModel", "GetSdkVersion", "GetVendorId",
             "GetAdvertisingId", "GetPushToken", "GetCloudId", "GetCarrierId"})
        answer(unknown, [] { return std::string(); });
    return plugin;
}

Ref<PluginClass> Logger() {
    const auto journal = std::make_shared<Journal>(DataFolder() + "/events.log");
    const auto plugin = Make<ScriptedPlugin>();
    plugin->On("LogEvent", [journal](const PluginArguments& arguments) {
        const auto map = PluginValueAs<Ref<PluginObject>>(arguments.at(1));
        auto parameters = nlohmann::ordered_json::object();
        for (const auto& [name, value] : dynamic_cast<const PluginMap&>(*map).Entries)
            parameters[name] = value;
        // JSON escapes line breaks, so texts that players have typed cannot add lines to the log.
        journal->Add(PluginValueAs<std::string>(arguments.at(0)) + " " +
                     parameters.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace));
        return PluginValue();
    });
    plugin->On("UpdateUserId", [journal](const PluginArguments& arguments) {
        journal->Add("User " + PluginValueAs<std::string>(arguments.at(0)));
        return PluginValue();
    });
    return plugin;
}

Ref<PluginClass> App() {
    const auto plugin = Make<ScriptedPlugin>();
    plugin->On("getBundleCode", [](const PluginArguments&) { return "1"; });
    return plugin;
}

Ref<PluginClass> OtherApps() {
    const auto plugin = Make<ScriptedPlugin>();
    plugin->On("callExternalApp", [](const PluginArguments& arguments) {
        SendMessageTo(PluginValueAs<std::string>(arguments.at(0)),
            PluginValueAs<std::string>(arguments.at(2)),
            PluginValueAs<std::string>(arguments.at(3)) + " is not installed");
        return PluginValue();
    });
    return plugin;
}

// Registers a class whose methods have no effect here.
void RegisterSettings(std::string className, std::initializer_list<const char*> methods) {
    const auto plugin = Make<ScriptedPlugin>();
    for (const char* method : methods)
        plugin->On(method, [](const PluginArguments&) { return PluginValue(); });
    Part<PluginBridge>().Register(std::move(className), plugin);
}

}

void RegisterLocalPlugins() {
    // No other app can be opened from here.
    Part<PluginBridge>().Register(
        "com.dranmoor.vostra.vxcore.externalappopener.interfaces.ExternalAppOpenerPluginInterface",
        OtherApps());
    const auto version = Make<ScriptedPlugin>();
    version->SetField("SDK_INT", 34);
    Part<PluginBridge>().Register("android.os.Build$VERSION", version);
    Register<DeviceInfoPlugin>(Device());
    Register<HurlonLoggerAndroid>(Logger());
    Register<BundleCodePlugin>(App());
    // The names are repeated here, because this folder does not use the ads library.
    RegisterSettings("com.dranmoor.vostra.vxcore.ads.interfaces.AdsConfigPluginInterface",
        {"SetHasUserConsent", "SetMixedAudience"});
    RegisterSettings("com.facebook.ads.AdSettings", {"setDataProcessingOptions"});
}

}

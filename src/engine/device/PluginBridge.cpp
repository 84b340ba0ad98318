/*
 * Fills a table of platform classes, keyed by full name, with scripted ones at construction, so
 * that calls to the platform are answered inside the game. Open only searches this table, and
 * Register may replace an entry at any time.
 */
#include "engine/device/PluginBridge.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/ScriptedPlugin.h"

namespace Engine {

PluginBridge::PluginBridge() {
    const auto text = Make<ScriptedPlugin>();
    text->OnCreate([](const PluginArguments& arguments) {
        // Without arguments the new text is empty. Arguments after the first are ignored.
        return Make<PluginText>(arguments.empty() ? "" : PluginValueAs<std::string>(arguments[0]));
    });
    Register("java.lang.String", text);
    const auto map = Make<ScriptedPlugin>();
    map->OnCreate([](const PluginArguments&) { return Make<PluginMap>(); });
    Register("java.util.HashMap", map);

    const auto packages = Make<ScriptedPlugin>();
    // The feature's name is not looked at: every question gets the same answer, read from
    // DeviceInfo when the call is made.
    packages->On("hasSystemFeature", [](const PluginArguments&) { return !Part<DeviceInfo>().IsPhone(); });
    const auto activity = Make<ScriptedPlugin>();
    // The function keeps a reference to `packages`, so each call hands out the same object.
    activity->On("getPackageManager", [packages](const PluginArguments&) { return packages; });
    const auto player = Make<ScriptedPlugin>();
    player->SetField("currentActivity", activity);
    Register(PlayerClass, player);
    const auto build = Make<ScriptedPlugin>();
    build->SetField("SUPPORTED_ABIS", std::vector<std::string>{"x86_64"});
    Register("android.os.Build", build);
}

Ref<PluginClass> PluginBridge::Open(const std::string& className) const {
    const auto found = _classes.find(className);
    if (found == _classes.end())
        throw PluginError("There is no plug-in class " + className + ".");
    return found->second;
}

void PluginBridge::Register(std::string className, Ref<PluginClass> peer) {
    // References that Open gave out before still lead to the replaced class.
    _classes.insert_or_assign(std::move(className), std::move(peer));
}

}

#include "foundation/device/AndroidUtils.h"

#include "engine/core/Runtime.h"
#include "engine/device/PluginBridge.h"
#include "engine/values/Text.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils {

using Engine::PluginValueAs;

namespace {

struct Processor {
    // Cached after the first query.
    std::optional<std::vector<std::string>> _supportedABI;
};

}

bool AndroidUtils::IsAndroidPC() {
    using Object = Engine::Ref<Engine::PluginObject>;
    const auto player = Engine::Part<Engine::PluginBridge>().Open(Engine::PluginBridge::PlayerClass);
    const auto activity = PluginValueAs<Object>(player->StaticField("currentActivity"));
    const auto packageManager = PluginValueAs<Object>(activity->Call("getPackageManager", {}));
    return PluginValueAs<bool>(
        packageManager->Call("hasSystemFeature", {"com.google.android.play.feature.HPE_EXPERIENCE"}));
}

bool AndroidUtils::IsAndroidX86Abi() {
    auto& supported = Engine::Part<Processor>()._supportedABI;
    if (!supported) {
        const auto build = Engine::Part<Engine::PluginBridge>().Open("android.os.Build");
        supported = PluginValueAs<std::vector<std::string>>(build->StaticField("SUPPORTED_ABIS"));
    }
    return !supported->empty() && (Engine::EqualsIgnoringCase(supported->front(), "x86_64") ||
                                      Engine::EqualsIgnoringCase(supported->front(), "x86"));
}

}

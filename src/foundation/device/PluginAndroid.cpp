#include "foundation/device/PluginAndroid.h"

#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "engine/values/Text.h"

namespace Vostra::VXCore::Utils::PluginUtils {

std::string PluginNative::CreateCallbackObject(const std::string& methodName, PluginCallback successAction,
    PluginCallback errorAction, PluginCallback statusUpdateAction) const {
    std::string title = methodName;
    if (!title.empty() && title[0] >= 'a' && title[0] <= 'z')
        title[0] = static_cast<char>(title[0] - 'a' + 'A');
    const auto hashCode = static_cast<std::uint32_t>(std::hash<const void*>()(this));
    std::string name = Engine::Format("{0}#{1:X4}{2}", title, hashCode, Engine::NewGuid());

    Engine::SceneNode& node = Engine::NewNode(name);
    Engine::Part<Engine::Scenes>().Keep(node);
    auto& listener = node.Add<PluginListener>();
    listener.Success = std::move(successAction);
    listener.Error = std::move(errorAction);
    listener.StatusUpdate = std::move(statusUpdateAction);
    return name;
}

PluginAndroid::PluginAndroid(const std::string& packageName, const std::string& className)
    : _pluginClass(Engine::Part<Engine::PluginBridge>().Open(packageName + "." + className)) {}

void PluginAndroid::CallStaticMethod(
    const std::string& methodName, const Engine::PluginArguments& arguments) const {
    _pluginClass->Call(methodName, arguments);
}

void PluginAndroid::CallStaticMethod(const std::string& methodName, const std::string& eventName,
    const Engine::OrderedMap<std::string, std::string>& parameters, int eventRevision) const {
    const auto& bridge = Engine::Part<Engine::PluginBridge>();
    const auto textClass = bridge.Open("java.lang.String");
    const auto map = bridge.Open("java.util.HashMap")->Create({});
    for (const auto& [key, value] : parameters)
        map->Call("put", {textClass->Create({key}), textClass->Create({value})});
    CallStaticMethod(methodName, {eventName, map, eventRevision});
}

void PluginAndroid::CallAsyncStaticMethod(const std::string& methodName, PluginCallback successAction,
    PluginCallback errorAction, Engine::PluginArguments arguments) const {
    const std::string name =
        CreateCallbackObject(methodName, std::move(successAction), std::move(errorAction));
    arguments.insert(arguments.begin(), {name, "OnSuccess", "OnError"});
    CallStaticMethod(methodName, arguments);
}

void PluginAndroid::CallAsyncStaticMethodWithStatusUpdate(const std::string& methodName,
    PluginCallback successAction, PluginCallback errorAction, PluginCallback statusUpdateAction,
    const std::vector<std::string>& arguments) const {
    Engine::PluginArguments all = {CreateCallbackObject(methodName, std::move(successAction),
                                       std::move(errorAction), std::move(statusUpdateAction)),
        "OnSuccess", "OnError", "OnStatusUpdate"};
    all.insert(all.end(), arguments.begin(), arguments.end());
    CallStaticMethod(methodName, all);
}

}

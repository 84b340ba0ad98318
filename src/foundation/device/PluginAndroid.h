#pragma once

#include "engine/device/PluginBridge.h"
#include "engine/values/OrderedMap.h"
#include "foundation/device/PluginListener.h"

namespace Vostra::VXCore::Utils::PluginUtils {

// Base of the bridges to the device's plug-ins.
class PluginNative {
public:
    virtual ~PluginNative() = default;

protected:
    // Makes the object that takes the answers to one call, and gives its name. It stays until the last
    // answer, also when scenes change.
    std::string CreateCallbackObject(const std::string& methodName, PluginCallback successAction,
        PluginCallback errorAction, PluginCallback statusUpdateAction = nullptr) const;
};

// Base of the wrappers of Android plug-ins: calls the static methods of one Java class. A call that fails
// there throws PluginError.
class PluginAndroid : public PluginNative {
protected:
    PluginAndroid(const std::string& packageName, const std::string& className);

    void CallStaticMethod(const std::string& methodName, const Engine::PluginArguments& arguments = {}) const;

    // The same with a result: a text, number or flag.
    template <class T>
    T CallStaticMethod(const std::string& methodName, const Engine::PluginArguments& arguments = {}) const {
        return Engine::PluginValueAs<T>(_pluginClass->Call(methodName, arguments));
    }

    // Hands over an event with its parameters.
    void CallStaticMethod(const std::string& methodName, const std::string& eventName,
        const Engine::OrderedMap<std::string, std::string>& parameters, int eventRevision) const;

    // The plug-in answers later, with success or with an error.
    void CallAsyncStaticMethod(const std::string& methodName, PluginCallback successAction,
        PluginCallback errorAction, Engine::PluginArguments arguments = {}) const;

    // The same, with any number of reports before the answer.
    void CallAsyncStaticMethodWithStatusUpdate(const std::string& methodName, PluginCallback successAction,
        PluginCallback errorAction, PluginCallback statusUpdateAction,
        const std::vector<std::string>& arguments = {}) const;

private:
    const Engine::Ref<Engine::PluginClass> _pluginClass;
};

// Makes a plug-in as the running platform has it.
template <class Plugin, class AndroidPlugin>
class PluginFactory {
public:
    PluginFactory() = delete;

    static Engine::Ref<Plugin> Create() { return Engine::Make<AndroidPlugin>(); }
};

}

#pragma once

#include "engine/device/PluginBridge.h"
#include "engine/values/OrderedMap.h"
#include "foundation/device/PluginListener.h"

namespace Vostra::VXCore::Utils::PluginUtils {

// Base of the wrappers of native plug-ins.
class PluginNative {
public:
    virtual ~PluginNative() = default;

protected:
    // Creates the object that receives the answers to one call, and returns its name. It exists until the
    // final answer, also when scenes change.
    std::string CreateCallbackObject(const std::string& methodName, PluginCallback successAction,
        PluginCallback errorAction, PluginCallback statusUpdateAction = nullptr) const;
};

// Base of the wrappers of Android plug-ins. Calls the static methods of one Java class. If the Java method
// fails, the call throws PluginError.
class PluginAndroid : public PluginNative {
protected:
    PluginAndroid(const std::string& packageName, const std::string& className);

    void CallStaticMethod(const std::string& methodName, const Engine::PluginArguments& arguments = {}) const;

    // Returns the method's result: a text, number or flag.
    template <class T>
    T CallStaticMethod(const std::string& methodName, const Engine::PluginArguments& arguments = {}) const {
        return Engine::PluginValueAs<T>(_pluginClass->Call(methodName, arguments));
    }

    // Passes an analytics event with its parameters.
    void CallStaticMethod(const std::string& methodName, const std::string& eventName,
        const Engine::OrderedMap<std::string, std::string>& parameters, int eventRevision) const;

    // Calls a method that answers later, with success or an error.
    void CallAsyncStaticMethod(const std::string& methodName, PluginCallback successAction,
        PluginCallback errorAction, Engine::PluginArguments arguments = {}) const;

    // Like CallAsyncStaticMethod, with any number of status updates before the answer.
    void CallAsyncStaticMethodWithStatusUpdate(const std::string& methodName, PluginCallback successAction,
        PluginCallback errorAction, PluginCallback statusUpdateAction,
        const std::vector<std::string>& arguments = {}) const;

private:
    const Engine::Ref<Engine::PluginClass> _pluginClass;
};

// Creates the implementation of a plug-in for the running platform.
template <class Plugin, class AndroidPlugin>
class PluginFactory {
public:
    PluginFactory() = delete;

    static Engine::Ref<Plugin> Create() { return Engine::Make<AndroidPlugin>(); }
};

}

#pragma once

#include "engine/device/PluginBridge.h"
#include "engine/values/OrderedMap.h"

namespace Engine {

// A platform class or object whose methods are functions of the game: for tests, and for platforms that have
// no such class. Calling a method without a function throws PluginError.
class ScriptedPlugin final : public PluginClass {
public:
    using Function = std::function<PluginValue(const PluginArguments&)>;

    // Sets the function behind a method. Returns this object, so that calls can be chained.
    ScriptedPlugin& On(std::string method, Function function);
    ScriptedPlugin& SetField(std::string name, PluginValue value);
    // Sets the function that makes a new object of this class.
    ScriptedPlugin& OnCreate(std::function<Ref<PluginObject>(const PluginArguments&)> function);

    PluginValue Call(const std::string& method, const PluginArguments& arguments) override;
    PluginValue StaticField(const std::string& name) override;
    Ref<PluginObject> Create(const PluginArguments& arguments) override;

private:
    std::map<std::string, Function> _methods;
    std::map<std::string, PluginValue> _fields;
    std::function<Ref<PluginObject>(const PluginArguments&)> _create;
};

// A text as an object of its own: "java.lang.String".
class PluginText final : public PluginObject {
public:
    explicit PluginText(std::string text)
        : Text(std::move(text)) {}

    PluginValue Call(const std::string& method, const PluginArguments& arguments) override;

    const std::string Text;
};

// A map of texts, filled by calls of "put": "java.util.HashMap".
class PluginMap final : public PluginObject {
public:
    PluginValue Call(const std::string& method, const PluginArguments& arguments) override;

    OrderedMap<std::string, std::string> Entries;
};

}

#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Error.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace Engine {

class PluginObject;

// A value that is passed between the game and the platform: nothing, a flag, a number, a text, a list of
// texts, or an object of the platform.
using PluginValue =
    std::variant<std::monostate, bool, int, float, std::string, std::vector<std::string>, Ref<PluginObject>>;
using PluginArguments = std::vector<PluginValue>;

// A call to the platform failed there.
class PluginError : public Error {
public:
    using Error::Error;
};

// An object of the platform, for example a Java object on Android. It is released with the last reference.
class PluginObject : public Counted {
public:
    virtual PluginValue Call(const std::string& method, const PluginArguments& arguments) = 0;
};

// A class of the platform. Call calls its static methods.
class PluginClass : public PluginObject {
public:
    virtual PluginValue StaticField(const std::string& name) = 0;
    virtual Ref<PluginObject> Create(const PluginArguments& arguments) = 0;
};

// Gives access to the classes of the platform: Part<PluginBridge>(). Asynchronous answers arrive as messages
// to a scene object that the call names: see SendMessageTo.
class PluginBridge {
public:
    // The platform's class that runs the game. Its static field "currentActivity" gives access to everything
    // else. The one that is registered at first only tells whether the device is a PC.
    static constexpr const char* PlayerClass = "engine.Player";

    PluginBridge();

    // The class with this full name. Throws PluginError if the platform has none.
    Ref<PluginClass> Open(const std::string& className) const;

    // Adds a class, or replaces the one with this name.
    void Register(std::string className, Ref<PluginClass> peer);

private:
    std::map<std::string, Ref<PluginClass>, std::less<>> _classes;
};

// The value as a T. An empty value reads as an empty text; every other type mismatch throws CastError.
template <class T>
T PluginValueAs(const PluginValue& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        if (std::holds_alternative<std::monostate>(value))
            return {};
    }
    if (const T* result = std::get_if<T>(&value))
        return *result;
    throw CastError("The plug-in's answer is of another type.");
}

}

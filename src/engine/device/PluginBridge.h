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

// What crosses the bridge, in either direction: nothing, a flag, a number, a text, a list of texts, or an
// object of the other side.
using PluginValue =
    std::variant<std::monostate, bool, int, float, std::string, std::vector<std::string>, Ref<PluginObject>>;
using PluginArguments = std::vector<PluginValue>;

// A call to the device's own side failed there.
class PluginError : public Error {
public:
    using Error::Error;
};

// An object on the device's own side. It is released when its last holder lets go.
class PluginObject : public Counted {
public:
    virtual PluginValue Call(const std::string& method, const PluginArguments& arguments) = 0;
};

// A class there. Call reaches its static methods.
class PluginClass : public PluginObject {
public:
    virtual PluginValue StaticField(const std::string& name) = 0;
    virtual Ref<PluginObject> Create(const PluginArguments& arguments) = 0;
};

// The way to the device's own side: Part<PluginBridge>(). Answers that take their time come back as messages
// to an object that the call names: see SendMessageTo.
class PluginBridge {
public:
    // The class that runs the game there. Its field "currentActivity" leads to everything else; without
    // another one it tells whether the device is a PC.
    static constexpr const char* PlayerClass = "engine.Player";

    PluginBridge();

    // The class of this full name. Throws PluginError if the device has none.
    Ref<PluginClass> Open(const std::string& className) const;

    // Makes a class known, or replaces it.
    void Register(std::string className, Ref<PluginClass> peer);

private:
    std::map<std::string, Ref<PluginClass>, std::less<>> _classes;
};

// A value as what the caller expects it to be; nothing reads as an empty text. Throws CastError otherwise.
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

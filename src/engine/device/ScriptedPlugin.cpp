/*
 * Answers platform calls from functions and values kept in the object. On, SetField and OnCreate
 * fill the tables; Call, StaticField and Create search them at the time of the call, and a name
 * without an entry ends in a PluginError. PluginText and PluginMap are small fixed objects, and
 * the map unwraps text objects, so its entries are plain strings.
 */
#include "engine/device/ScriptedPlugin.h"

namespace Engine {

namespace {

// The text, which may have been passed as a value or as an object.
std::string TextFrom(const PluginValue& value) {
    // An object that is no PluginText falls through to PluginValueAs, which throws CastError. An
    // empty value becomes an empty text.
    if (const auto* object = std::get_if<Ref<PluginObject>>(&value)) {
        if (const auto* text = dynamic_cast<const PluginText*>(object->Get()))
            return text->Text;
    }
    return PluginValueAs<std::string>(value);
}

[[noreturn]] void ThrowUnknown(const std::string& name) {
    throw PluginError("The plug-in has no " + name + ".");
}

}

ScriptedPlugin& ScriptedPlugin::On(std::string method, Function function) {
    _methods.insert_or_assign(std::move(method), std::move(function));
    return *this;
}

ScriptedPlugin& ScriptedPlugin::SetField(std::string name, PluginValue value) {
    _fields.insert_or_assign(std::move(name), std::move(value));
    return *this;
}

ScriptedPlugin& ScriptedPlugin::OnCreate(std::function<Ref<PluginObject>(const PluginArguments&)> function) {
    _create = std::move(function);
    return *this;
}

PluginValue ScriptedPlugin::Call(const std::string& method, const PluginArguments& arguments) {
    const auto found = _methods.find(method);
    if (found == _methods.end())
        ThrowUnknown("method " + method);
    // The arguments are passed on unchecked, so the function itself must cope with a wrong number
    // or type.
    return found->second(arguments);
}

PluginValue ScriptedPlugin::StaticField(const std::string& name) {
    const auto found = _fields.find(name);
    if (found == _fields.end())
        ThrowUnknown("field " + name);
    return found->second;
}

Ref<PluginObject> ScriptedPlugin::Create(const PluginArguments& arguments) {
    if (!_create)
        ThrowUnknown("constructor");
    return _create(arguments);
}

PluginValue PluginText::Call(const std::string& method, const PluginArguments&) {
    if (method != "toString")
        ThrowUnknown("method " + method);
    return Text;
}

PluginValue PluginMap::Call(const std::string& method, const PluginArguments& arguments) {
    // A "put" with other than two arguments is reported as an unknown method, before either
    // argument is read.
    if (method != "put" || arguments.size() != 2)
        ThrowUnknown("method " + method);
    Entries.Set(TextFrom(arguments[0]), TextFrom(arguments[1]));
    // Unlike a Java map's put, this does not give back the former value.
    return {};
}

}

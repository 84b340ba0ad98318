#include "engine/input/InputActionAsset.h"
#include "engine/values/Text.h"

#include <nlohmann/json.hpp>

namespace Engine {

namespace {

using Json = nlohmann::json;

// The arguments of a call such as "Tap(duration=0.5)", by name. Throws FormatError if the text is not a
// single call of this function.
std::map<std::string, float> ArgumentsOf(const std::string& call, const std::string& function) {
    if (!call.starts_with(function + "(") || call.find(')') != call.size() - 1)
        throw FormatError("An input action cannot have '" + call + "'.");
    std::map<std::string, float> arguments;
    const std::string inner = call.substr(function.size() + 1, call.size() - function.size() - 2);
    for (const std::string& argument : Split(inner, ",", EmptyParts::Remove)) {
        const std::vector<std::string> parts = Split(argument, "=");
        if (parts.size() != 2)
            throw FormatError("An input action cannot have '" + call + "'.");
        arguments[Trim(parts[0])] = Parse<float>(parts[1]);
    }
    return arguments;
}

float ArgumentOr(const std::map<std::string, float>& arguments, const std::string& name, float absent) {
    const auto found = arguments.find(name);
    return found == arguments.end() ? absent : found->second;
}

InputActionType ReadType(const std::string& type) {
    if (type == "Value")
        return InputActionType::Value;
    if (type == "Button")
        return InputActionType::Button;
    if (type == "PassThrough")
        return InputActionType::PassThrough;
    throw FormatError("There is no type '" + type + "' of input actions.");
}

InputBinding ReadBinding(const Json& json) {
    InputBinding binding{.Name = json.value("name", ""),
        .Path = json.value("path", ""),
        .Groups = json.value("groups", ""),
        .Action = json.at("action"),
        .IsComposite = json.value("isComposite", false),
        .IsPartOfComposite = json.value("isPartOfComposite", false)};
    BoundControls::Check(binding);
    if (const std::string processors = json.value("processors", ""); !processors.empty()) {
        const auto arguments = ArgumentsOf(processors, "ScaleVector2");
        binding.Scale = {ArgumentOr(arguments, "x", 1), ArgumentOr(arguments, "y", 1)};
    }
    return binding;
}

InputAction::Definition ReadAction(const Json& json, const std::vector<InputBinding>& bindings) {
    InputAction::Definition action{.Name = json.at("name"),
        .Id = json.value("id", ""),
        .Type = ReadType(json.at("type")),
        .ChecksInitialState = json.value("initialStateCheck", false)};
    if (const std::string interactions = json.value("interactions", ""); !interactions.empty())
        action.LongestTap = ArgumentOr(ArgumentsOf(interactions, "Tap"), "duration", 0.2f);
    std::ranges::copy_if(bindings, std::back_inserter(action.Bindings),
        [&](const InputBinding& binding) { return binding.Action == action.Name; });
    return action;
}

InputControlScheme ReadScheme(const Json& json) {
    InputControlScheme scheme{json.at("name"), json.at("bindingGroup"), {}};
    for (const Json& device : json.at("devices"))
        scheme.Devices.push_back(
            {device.at("devicePath"), device.value("isOptional", false), device.value("isOR", false)});
    return scheme;
}

}

Ref<InputActionAsset> InputActionAsset::FromJson(std::string_view document) {
    const Ref<InputActionAsset> asset = Make<InputActionAsset>();
    try {
        const Json json = Json::parse(document);
        asset->_name = json.at("name");
        for (const Json& map : json.at("maps")) {
            std::vector<InputBinding> bindings;
            for (const Json& binding : map.at("bindings"))
                bindings.push_back(ReadBinding(binding));
            std::vector<Ref<InputAction>> actions;
            for (const Json& action : map.at("actions"))
                actions.push_back(Make<InputAction>(*asset, ReadAction(action, bindings)));
            asset->_maps.push_back(
                Make<InputActionMap>(map.at("name"), map.value("id", ""), std::move(actions)));
        }
        for (const Json& scheme : json.at("controlSchemes"))
            asset->_controlSchemes.push_back(ReadScheme(scheme));
    } catch (const Json::exception& failure) {
        throw FormatError(failure.what());
    }
    return asset;
}

}

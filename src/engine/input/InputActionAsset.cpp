#include "engine/input/InputActionAsset.h"

#include "engine/values/Text.h"

namespace Engine {

namespace {

template <class T>
T* Find(const std::vector<Ref<T>>& all, std::string_view nameOrId) {
    const auto found = std::ranges::find_if(all, [nameOrId](const Ref<T>& one) {
        return EqualsIgnoringCase(one->Name(), nameOrId) || EqualsIgnoringCase(one->Id(), nameOrId);
    });
    return found == all.end() ? nullptr : found->Get();
}

template <class T>
T* Require(T* found, IfMissing ifMissing, std::string_view kind, std::string_view nameOrId) {
    if (!found && ifMissing == IfMissing::Throw)
        throw KeyNotFoundError(fmt::format("There is no input {} '{}'.", kind, nameOrId));
    return found;
}

}

InputAction* InputActionMap::FindAction(std::string_view nameOrId, IfMissing ifMissing) const {
    return Require(Find(_actions, nameOrId), ifMissing, "action", nameOrId);
}

bool InputActionMap::IsEnabled() const {
    return std::ranges::any_of(_actions, [](const Ref<InputAction>& action) { return action->IsEnabled(); });
}

void InputActionMap::Enable() const {
    for (const Ref<InputAction>& action : _actions)
        action->Enable();
}

void InputActionMap::Disable() const {
    for (const Ref<InputAction>& action : _actions)
        action->Disable();
}

void InputActionMap::SetSuspended(bool isSuspended) const {
    for (const Ref<InputAction>& action : _actions)
        action->SetSuspended(isSuspended);
}

InputActionMap* InputActionAsset::FindActionMap(std::string_view nameOrId, IfMissing ifMissing) const {
    return Require(Find(_maps, nameOrId), ifMissing, "action map", nameOrId);
}

std::vector<InputBinding> InputActionAsset::Bindings() const {
    std::vector<InputBinding> bindings;
    for (const Ref<InputAction>& action : Actions())
        bindings.insert(bindings.end(), action->Bindings().begin(), action->Bindings().end());
    return bindings;
}

InputAction* InputActionAsset::FindAction(std::string_view nameOrId, IfMissing ifMissing) const {
    InputAction* found = nullptr;
    if (const std::size_t slash = nameOrId.find('/'); slash != std::string_view::npos) {
        if (const InputActionMap* const map = FindActionMap(nameOrId.substr(0, slash)))
            found = map->FindAction(nameOrId.substr(slash + 1));
    } else {
        found = Find(Actions(), nameOrId);
    }
    return Require(found, ifMissing, "action", nameOrId);
}

std::optional<InputActionAsset::FoundBinding> InputActionAsset::FindBinding(const InputBinding& mask) const {
    for (const Ref<InputAction>& action : Actions()) {
        const auto& bindings = action->Bindings();
        const auto found = std::ranges::find_if(
            bindings, [&](const InputBinding& binding) { return mask.Matches(binding); });
        if (found != bindings.end())
            return FoundBinding{action.Get(), static_cast<int>(found - bindings.begin())};
    }
    return {};
}

void InputActionAsset::SetBindingMask(std::optional<InputBinding> mask) {
    SetFilter({std::move(mask), _filter.Devices});
}

void InputActionAsset::SetDevices(std::optional<std::vector<const InputDevice*>> devices) {
    SetFilter({_filter.Mask, std::move(devices)});
}

void InputActionAsset::SetFilter(InputFilter filter) {
    std::vector<Ref<InputAction>> enabled = Actions();
    std::erase_if(enabled, [](const Ref<InputAction>& action) { return !action->IsEnabled(); });
    for (const Ref<InputAction>& action : enabled)
        action->Disable();
    _filter = std::move(filter);
    for (const Ref<InputAction>& action : enabled)
        action->Enable();
}

bool InputActionAsset::Contains(const InputAction& action) const {
    return std::ranges::any_of(Actions(), [&](const Ref<InputAction>& own) { return own.Get() == &action; });
}

void InputActionAsset::Enable() {
    for (const Ref<InputActionMap>& map : _maps)
        map->Enable();
}

void InputActionAsset::Disable() {
    for (const Ref<InputActionMap>& map : _maps)
        map->Disable();
}

std::vector<Ref<InputAction>> InputActionAsset::Actions() const {
    std::vector<Ref<InputAction>> actions;
    for (const Ref<InputActionMap>& map : _maps)
        actions.insert(actions.end(), map->Actions().begin(), map->Actions().end());
    return actions;
}

}

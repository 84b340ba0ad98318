#pragma once

#include "engine/input/InputAction.h"

namespace Engine {

enum class IfMissing {
    ReturnNull,
    Throw, // KeyNotFoundError
};

// Actions that are enabled and disabled together.
class InputActionMap final : public Counted {
public:
    InputActionMap(std::string name, std::string id, std::vector<Ref<InputAction>> actions)
        : _name(std::move(name))
        , _id(std::move(id))
        , _actions(std::move(actions)) {}

    const std::string& Name() const { return _name; }

    const std::string& Id() const { return _id; }

    const std::vector<Ref<InputAction>>& Actions() const { return _actions; }

    // Finds an action by its name or id.
    InputAction* FindAction(std::string_view nameOrId, IfMissing ifMissing = IfMissing::ReturnNull) const;

    // Whether any of the actions is enabled.
    bool IsEnabled() const;
    void Enable() const;
    void Disable() const;
    // See InputAction::SetSuspended.
    void SetSuspended(bool isSuspended) const;

private:
    const std::string _name;
    const std::string _id;
    const std::vector<Ref<InputAction>> _actions;
};

// A set of actions that can be searched, filtered and enabled together.
class IInputActionCollection {
public:
    struct FoundBinding {
        InputAction* Action;
        // The index among the action's bindings.
        int Index;
    };

    virtual ~IInputActionCollection() = default;

    virtual std::vector<InputBinding> Bindings() const = 0;
    // Finds an action by its name, by "Map/Action" or by its id.
    virtual InputAction* FindAction(
        std::string_view nameOrId, IfMissing ifMissing = IfMissing::ReturnNull) const = 0;
    // The first binding that matches the mask, or none.
    virtual std::optional<FoundBinding> FindBinding(const InputBinding& mask) const = 0;

    // Only bindings that match this mask have an effect; without a mask, all do. Setting it cancels the
    // actions that are under way.
    virtual const std::optional<InputBinding>& BindingMask() const = 0;
    virtual void SetBindingMask(std::optional<InputBinding> mask) = 0;
    // Only these devices have an effect; without a list, all do. Setting it cancels the actions that are
    // under way.
    virtual const std::optional<std::vector<const InputDevice*>>& Devices() const = 0;
    virtual void SetDevices(std::optional<std::vector<const InputDevice*>> devices) = 0;

    virtual const std::vector<InputControlScheme>& ControlSchemes() const = 0;
    virtual bool Contains(const InputAction& action) const = 0;
    // Enables all actions.
    virtual void Enable() = 0;
    // Disables all actions.
    virtual void Disable() = 0;
    virtual std::vector<Ref<InputAction>> Actions() const = 0;
};

// The action maps of one input-action document. The actions can only be used as long as the asset exists.
class InputActionAsset final : public Counted, public IInputActionCollection {
public:
    // Reads a document in JSON. Throws FormatError if it is malformed or contains an unknown type, processor
    // or interaction. Paths of unknown devices are allowed, but have no effect.
    static Ref<InputActionAsset> FromJson(std::string_view document);

    const std::string& Name() const { return _name; }

    const std::vector<Ref<InputActionMap>>& Maps() const { return _maps; }

    // Finds an action map by its name or id.
    InputActionMap* FindActionMap(
        std::string_view nameOrId, IfMissing ifMissing = IfMissing::ReturnNull) const;

    const InputFilter& Filter() const { return _filter; }

    std::vector<InputBinding> Bindings() const override;
    InputAction* FindAction(
        std::string_view nameOrId, IfMissing ifMissing = IfMissing::ReturnNull) const override;
    std::optional<FoundBinding> FindBinding(const InputBinding& mask) const override;

    const std::optional<InputBinding>& BindingMask() const override { return _filter.Mask; }

    void SetBindingMask(std::optional<InputBinding> mask) override;

    const std::optional<std::vector<const InputDevice*>>& Devices() const override { return _filter.Devices; }

    void SetDevices(std::optional<std::vector<const InputDevice*>> devices) override;

    const std::vector<InputControlScheme>& ControlSchemes() const override { return _controlSchemes; }

    bool Contains(const InputAction& action) const override;
    void Enable() override;
    void Disable() override;
    std::vector<Ref<InputAction>> Actions() const override;

private:
    void SetFilter(InputFilter filter);

    std::string _name;
    std::vector<Ref<InputActionMap>> _maps;
    std::vector<InputControlScheme> _controlSchemes;
    InputFilter _filter;
};

}

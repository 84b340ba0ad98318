#pragma once

#include "engine/input/Input.h"

namespace Engine {

// Binds an input action to a control, or to several controls that form one value. Such a composite is a
// binding, and its parts are the bindings that directly follow it. The type also serves as a mask for
// searching bindings: see Matches.
struct InputBinding {
    // The name of a composite, or of a part of one, as in "up" or "negative".
    std::string Name;
    // The path of the control: see Input::FindAll. For a composite its kind: "2DVector" or "Dpad", "1DAxis"
    // or "Axis".
    std::string Path;
    // The control schemes that the binding belongs to, separated by semicolons.
    std::string Groups;
    // The action's name.
    std::string Action;
    bool IsComposite = false;
    bool IsPartOfComposite = false;
    // A factor on the control's value.
    Vector2 Scale{1};

    // For a mask: whether a binding has the same value in each field that is not empty in the mask. One
    // common group is enough.
    bool Matches(const InputBinding& binding) const;
};

// The devices that the player uses together.
struct InputControlScheme {
    struct Device {
        // The path of the device, as in "<Keyboard>".
        std::string Path;
        bool IsOptional = false;
        // Whether the device can replace the one before it.
        bool IsAlternative = false;
    };

    std::string Name;
    // The name of the scheme in InputBinding::Groups.
    std::string BindingGroup;
    std::vector<Device> Devices;
};

// Which bindings and devices have an effect. Without a mask all bindings do, and without a list all devices.
struct InputFilter {
    std::optional<InputBinding> Mask;
    std::optional<std::vector<const InputDevice*>> Devices;
};

// The controls that a binding reads: a single one, or the parts of a composite.
class BoundControls {
public:
    struct Reading {
        Vector2 Value;
        // The control that the value comes from; for a composite, one that is pushed, or null.
        const InputControl* Control = nullptr;
    };

    Reading Read() const;

    // Whether the value has two axes; otherwise it has only x.
    bool IsVector() const;

    // Whether a change of the control can change the value.
    bool Has(const InputControl& control) const;

    // Finds the controls of all bindings that pass the filter. A path that names several controls gives
    // several results.
    static std::vector<BoundControls> Find(
        const std::vector<InputBinding>& bindings, const InputFilter& filter);

    // Throws FormatError if the binding is an unknown kind of composite or an unknown part.
    static void Check(const InputBinding& binding);

private:
    enum class Kind {
        Control,
        Directions, // up to four buttons; diagonals have length 1, too
        Axis,       // two controls with opposite signs
    };

    struct Source {
        const InputControl* Control;
        Vector2 Direction;
    };

    static Kind KindOf(std::string_view composite);

    Kind _kind = Kind::Control;
    std::vector<Source> _sources;
    Vector2 _scale{1};
};

}

#pragma once

#include "engine/input/Input.h"

namespace Engine {

// Ties an input action to a control, or to several that make up one value: a composite, whose parts follow it
// directly. The same type is a mask, which picks out bindings: every field that it fills in has to fit.
struct InputBinding {
    // Of a composite, or of a part: "up", "negative".
    std::string Name;
    // See Input::FindAll; of a composite its kind: "2DVector" or "Dpad", "1DAxis" or "Axis".
    std::string Path;
    // The control schemes that it belongs to, separated by semicolons.
    std::string Groups;
    // The action's name.
    std::string Action;
    bool IsComposite = false;
    bool IsPartOfComposite = false;
    // What the control's value is multiplied with.
    Vector2 Scale{1};

    // For a mask: whether it picks out this binding. Of several groups one is enough.
    bool Matches(const InputBinding& binding) const;
};

// The devices that the player uses together.
struct InputControlScheme {
    struct Device {
        // "<Keyboard>".
        std::string Path;
        bool IsOptional = false;
        // Whether it stands in for the one before it.
        bool IsAlternative = false;
    };

    std::string Name;
    // As InputBinding::Groups names it.
    std::string BindingGroup;
    std::vector<Device> Devices;
};

// Which bindings and devices count. Without a mask all do, and so it is with the devices.
struct InputFilter {
    std::optional<InputBinding> Mask;
    std::optional<std::vector<const InputDevice*>> Devices;
};

// What one binding reads: a control, or the parts of a composite.
class BoundControls {
public:
    struct Reading {
        Vector2 Value;
        // Where it comes from; of a composite, one of its parts. None if nothing is pushed there.
        const InputControl* Control = nullptr;
    };

    Reading Read() const;

    // Whether it has two axes, or else only x.
    bool IsVector() const;

    // Whether a change of the control can be a change of its value.
    bool Has(const InputControl& control) const;

    // What bindings read of the devices that are there. A path that names several controls gives several.
    static std::vector<BoundControls> Find(
        const std::vector<InputBinding>& bindings, const InputFilter& filter);

    // Throws FormatError if there is no such composite or part of one.
    static void Check(const InputBinding& binding);

private:
    enum class Kind {
        Control,
        Directions, // four that count as pressed or not; slanting ways are no longer than straight ones
        Axis,       // two against each other
    };

    struct Lead {
        const InputControl* Control;
        Vector2 Direction;
    };

    static Kind KindOf(std::string_view composite);

    Kind _kind = Kind::Control;
    std::vector<Lead> _leads;
    Vector2 _scale{1};
};

}

#pragma once

#include <optional>
#include <string>

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// A role or trait in a list, or the place where one can be added.
struct AttributeEntry {
    enum class ActionType : int { Remove, Add };

    // None where one can be added.
    std::optional<int> Id;
    std::string Description;
    // None if nothing can be done with it.
    std::optional<ActionType> ActionButton;

    bool operator==(const AttributeEntry&) const = default;
};

}

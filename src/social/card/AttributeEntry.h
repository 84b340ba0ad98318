#pragma once

#include <optional>
#include <string>

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// A role or trait in a list, or the placeholder for adding one.
struct AttributeEntry {
    enum class ActionType : int { Remove, Add };

    // None for the placeholder.
    std::optional<int> Id;
    std::string Description;
    // The entry's button, or none.
    std::optional<ActionType> ActionButton;

    bool operator==(const AttributeEntry&) const = default;
};

}

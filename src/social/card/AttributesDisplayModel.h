#pragma once

#include <vector>

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Which of all traits somebody has, up to so many.
class AttributesDisplayModel {
public:
    AttributesDisplayModel() = default;
    // Who has more traits than are allowed keeps them. Those that are not in the full list are dropped.
    AttributesDisplayModel(
        int maxAttributesAllowed, std::vector<int> fullAttributesList, std::vector<int> selectedAttributes);

    // What can still be chosen: in the order of the full list, then what was removed.
    const std::vector<int>& AvailableAttributes() const { return _availableAttributes; }

    const std::vector<int>& SelectedAttributes() const { return _selectedAttributes; }

    bool IsFull() const { return std::ssize(_selectedAttributes) >= _maxAttributesAllowed; }

    // These two tell whether anything has changed.
    bool SelectAttribute(int trait);
    bool RemoveAttribute(int trait);

private:
    int _maxAttributesAllowed = 0;
    std::vector<int> _availableAttributes;
    std::vector<int> _selectedAttributes;
};

}

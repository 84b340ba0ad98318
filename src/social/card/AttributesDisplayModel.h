#pragma once

#include <vector>

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// A player's selection of traits, limited in number.
class AttributesDisplayModel {
public:
    AttributesDisplayModel() = default;
    // Selected traits beyond the limit are kept. Those that are missing in the full list are dropped.
    AttributesDisplayModel(
        int maxAttributesAllowed, std::vector<int> fullAttributesList, std::vector<int> selectedAttributes);

    // The traits that are not selected: in the order of the full list, followed by removed ones.
    const std::vector<int>& AvailableAttributes() const { return _availableAttributes; }

    const std::vector<int>& SelectedAttributes() const { return _selectedAttributes; }

    bool IsFull() const { return std::ssize(_selectedAttributes) >= _maxAttributesAllowed; }

    // Returns whether the selection has changed.
    bool SelectAttribute(int trait);
    // Returns whether the selection has changed.
    bool RemoveAttribute(int trait);

private:
    int _maxAttributesAllowed = 0;
    std::vector<int> _availableAttributes;
    std::vector<int> _selectedAttributes;
};

}

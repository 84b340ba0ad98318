#include "social/card/AttributesDisplayModel.h"

#include "engine/core/Log.h"

#include <algorithm>

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

namespace {

bool Contains(const std::vector<int>& attributes, int attribute) {
    return std::ranges::find(attributes, attribute) != attributes.end();
}

std::vector<int> Distinct(const std::vector<int>& attributes) {
    std::vector<int> distinct;
    for (const int attribute : attributes) {
        if (!Contains(distinct, attribute))
            distinct.push_back(attribute);
    }
    return distinct;
}

bool Move(int attribute, std::vector<int>& from, std::vector<int>& to) {
    if (std::erase(from, attribute) == 0)
        return false;
    to.push_back(attribute);
    return true;
}

}

AttributesDisplayModel::AttributesDisplayModel(
    int maxAttributesAllowed, std::vector<int> fullAttributesList, std::vector<int> selectedAttributes)
    : _maxAttributesAllowed(maxAttributesAllowed)
    , _availableAttributes(Distinct(fullAttributesList))
    , _selectedAttributes(Distinct(selectedAttributes)) {
    if (std::erase_if(_selectedAttributes, [&](int id) { return !Contains(_availableAttributes, id); }) > 0)
        Engine::Log::Error(
            "Creating a Trait list that has traits selected that arent present in the full list");
    std::erase_if(_availableAttributes, [&](int id) { return Contains(_selectedAttributes, id); });
    if (std::ssize(_selectedAttributes) > _maxAttributesAllowed)
        Engine::Log::Error("Creating a Trait list that has more traits selected than allowed.");
}

bool AttributesDisplayModel::SelectAttribute(int trait) {
    return !IsFull() && Move(trait, _availableAttributes, _selectedAttributes);
}

bool AttributesDisplayModel::RemoveAttribute(int trait) {
    return Move(trait, _selectedAttributes, _availableAttributes);
}

}

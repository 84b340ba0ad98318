#pragma once

#include "engine/core/Counted.h"

#include <typeindex>

namespace Quenlow::Zimbary::Gameplay::Entities {

class AEntityComponent;

// Identifies a class of components. Components of derived classes match, too.
class ComponentType {
public:
    template <class T>
        requires std::is_base_of_v<AEntityComponent, T>
    static ComponentType Of() {
        return ComponentType(typeid(T),
            [](const AEntityComponent& component) { return dynamic_cast<const T*>(&component) != nullptr; });
    }

    bool Matches(const AEntityComponent& component) const { return _matches(component); }

    friend bool operator==(const ComponentType& a, const ComponentType& b) { return a._type == b._type; }

private:
    using Test = bool (*)(const AEntityComponent&);

    ComponentType(std::type_index type, Test matches)
        : _type(type)
        , _matches(matches) {}

    std::type_index _type;
    Test _matches;
};

}

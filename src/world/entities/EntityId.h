#pragma once

#include <functional>
#include <string>
#include <utility>

namespace Quenlow::Zimbary::Gameplay::Entities {

// Identifies an object of the world that all players share: an avatar, a house, a seat, a held thing.
class EntityId {
public:
    EntityId() = default;

    explicit EntityId(std::string id)
        : _id(std::move(id)) {}

    const std::string& ToString() const { return _id; }

    friend bool operator==(const EntityId&, const EntityId&) = default;

private:
    std::string _id;
};

}

template <>
struct std::hash<Quenlow::Zimbary::Gameplay::Entities::EntityId> {
    std::size_t operator()(const Quenlow::Zimbary::Gameplay::Entities::EntityId& id) const {
        return std::hash<std::string>()(id.ToString());
    }
};

#pragma once

#include "world/profile/NumberId.h"

#include <utility>

namespace Quenlow::Zimbary::Gameplay::Server::DataStructures {

// Identifies an account. The id is the same on all servers and never changes.
class UserId {
public:
    UserId() = default;

    explicit UserId(std::string raw)
        : _raw(std::move(raw)) {}

    const std::string& ToString() const { return _raw; }

    bool IsNullOrEmpty() const { return _raw.empty(); }

    friend bool operator==(const UserId&, const UserId&) = default;

private:
    std::string _raw;
};

// The number of a user in the room where he is now.
using RoomUserId = NumberId<struct RoomUserKind>;

}

template <>
struct std::hash<Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId> {
    std::size_t operator()(const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId& id) const {
        return std::hash<std::string>()(id.ToString());
    }
};

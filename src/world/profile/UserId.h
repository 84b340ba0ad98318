#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>

namespace Quenlow::Zimbary::Gameplay::Server::DataStructures {

// Names an account, everywhere and for good.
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
class RoomUserId {
public:
    RoomUserId() = default;

    explicit RoomUserId(std::int32_t raw)
        : _raw(raw) {}

    explicit operator std::int32_t() const { return _raw; }

    std::string ToString() const { return std::to_string(_raw); }

    friend bool operator==(const RoomUserId&, const RoomUserId&) = default;

private:
    std::int32_t _raw = 0;
};

}

template <>
struct std::hash<Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId> {
    std::size_t operator()(const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId& id) const {
        return std::hash<std::string>()(id.ToString());
    }
};

template <>
struct std::hash<Quenlow::Zimbary::Gameplay::Server::DataStructures::RoomUserId> {
    std::size_t operator()(const Quenlow::Zimbary::Gameplay::Server::DataStructures::RoomUserId& id) const {
        return std::hash<std::int32_t>()(static_cast<std::int32_t>(id));
    }
};

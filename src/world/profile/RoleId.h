#pragma once

#include <cstdint>
#include <string>

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// Names a role that players can take.
class RoleId {
public:
    RoleId() = default;

    explicit RoleId(std::int32_t raw)
        : _raw(raw) {}

    explicit operator std::int32_t() const { return _raw; }

    std::string ToString() const { return std::to_string(_raw); }

    friend bool operator==(const RoleId&, const RoleId&) = default;

private:
    std::int32_t _raw = 0;
};

// Names a trait that players can have.
class TraitId {
public:
    TraitId() = default;

    explicit TraitId(std::int32_t raw)
        : _raw(raw) {}

    explicit operator std::int32_t() const { return _raw; }

    std::string ToString() const { return std::to_string(_raw); }

    friend bool operator==(const TraitId&, const TraitId&) = default;

private:
    std::int32_t _raw = 0;
};

}

/*
 * Wraps a 32-bit number in a type of its own for each TKind, so that a RoleId can't be passed or
 * compared where a TraitId is expected, even if both hold 3. A default-constructed id equals
 * NumberId(0).
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace Quenlow::Zimbary::Gameplay {

// An id that is a number. TKind distinguishes ids of different kinds.
template <class TKind>
class NumberId {
public:
    NumberId() = default;

    // Explicit, like the conversion back, so a plain number never turns into an id unnoticed.
    explicit NumberId(std::int32_t raw)
        : _raw(raw) {}

    explicit operator std::int32_t() const { return _raw; }

    std::string ToString() const { return std::to_string(_raw); }

    friend bool operator==(const NumberId&, const NumberId&) = default;

private:
    std::int32_t _raw = 0;
};

}

template <class TKind>
struct std::hash<Quenlow::Zimbary::Gameplay::NumberId<TKind>> {
    std::size_t operator()(const Quenlow::Zimbary::Gameplay::NumberId<TKind>& id) const {
        // Hashes the number alone, which agrees with operator==: equal ids give equal hashes.
        return std::hash<std::int32_t>()(static_cast<std::int32_t>(id));
    }
};

/*
 * Casts enumerators to 32-bit numbers and back, with a range check on the way out.
 */
#pragma once

#include "engine/core/Error.h"
#include "engine/values/TypeName.h"

#include <cstdint>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Converts between enumerators and numbers, including numbers without a name.
class EnumUtils {
public:
    EnumUtils() = delete;

    template <Engine::Enumeration T>
    static std::int32_t ToInt(T value) {
        const auto number = static_cast<std::underlying_type_t<T>>(value);
        // Tests the underlying value before narrowing, so an unsigned 3000000000 throws instead of
        // turning negative.
        if (!std::in_range<std::int32_t>(number))
            throw Engine::ArgumentOutOfRangeError("value");
        return static_cast<std::int32_t>(number);
    }

    template <Engine::Enumeration T>
    static T FromInt(std::int32_t value) {
        // Names are not checked, so a switch over the result must expect unnamed values.
        return static_cast<T>(value);
    }
};

}

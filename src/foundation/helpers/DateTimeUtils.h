#pragma once

#include "engine/core/Clock.h"

#include <cstdint>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Converts between local time and Unix time.
class DateTimeUtils {
public:
    DateTimeUtils() = delete;

    // Throws for times outside the years 1 to 9999.
    static Engine::LocalTime FromUnixEpochToLocalTime(std::int64_t seconds);
    // Throws for times outside the years 1 to 9999.
    static Engine::LocalTime FromMillisecondsUnixEpochToLocalTime(std::int64_t milliseconds);

    // Returns whole seconds, rounded towards zero.
    static std::int64_t UnixEpochFromLocalTime(Engine::LocalTime time);
};

}

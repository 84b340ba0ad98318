#pragma once

#include "engine/core/Clock.h"

#include <cstdint>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Local time to and from the time since 1970 in UTC.
class DateTimeUtils {
public:
    DateTimeUtils() = delete;

    // Both refuse what lies outside the years 1 to 9999.
    static Engine::LocalTime FromUnixEpochToLocalTime(std::int64_t seconds);
    static Engine::LocalTime FromMillisecondsUnixEpochToLocalTime(std::int64_t milliseconds);

    // Whole seconds; a fraction is dropped.
    static std::int64_t UnixEpochFromLocalTime(Engine::LocalTime time);
};

}

/*
 * Converts Unix time to local time and back, going through UTC in both directions. Both converters
 * to local time share one range check, which runs before the clock is called.
 */
#include "foundation/helpers/DateTimeUtils.h"

#include "engine/core/Error.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

using namespace std::chrono;

namespace {

template <class Duration>
Engine::LocalTime ToLocal(Duration sinceEpoch, const char* parameter) {
    constexpr sys_days First = January / 1 / 1;
    constexpr sys_days End = January / 1 / 10000;
    // The end is exclusive, so the last millisecond of 9999 still passes. In seconds the accepted
    // range is -62135596800 to 253402300799.
    if (sinceEpoch < First.time_since_epoch() || sinceEpoch >= End.time_since_epoch())
        throw Engine::ArgumentOutOfRangeError(parameter);
    return Engine::Clock::ToLocal(Engine::UtcTime(sinceEpoch));
}

}

Engine::LocalTime DateTimeUtils::FromUnixEpochToLocalTime(std::int64_t value) {
    return ToLocal(std::chrono::seconds(value), "seconds");
}

Engine::LocalTime DateTimeUtils::FromMillisecondsUnixEpochToLocalTime(std::int64_t value) {
    return ToLocal(std::chrono::milliseconds(value), "milliseconds");
}

std::int64_t DateTimeUtils::UnixEpochFromLocalTime(Engine::LocalTime time) {
    // The cast truncates: 1.5 s before the epoch gives -1, not -2.
    return duration_cast<seconds>(Engine::Clock::ToUtc(time).time_since_epoch()).count();
}

}

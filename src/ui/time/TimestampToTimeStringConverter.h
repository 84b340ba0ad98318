#pragma once

#include "ui/time/TimeConverter.h"

#include <chrono>
#include <span>

namespace Quenlow::Zimbary::Gameplay::Utils::Time {

// Writes an amount of time by its largest units, as in "01h05m". Units that are zero are passed over while
// time remains, and what is below the last unit is dropped.
class TimestampToTimeStringConverter {
public:
    explicit TimestampToTimeStringConverter(TimeUnit timeUnit)
        : TimestampToTimeStringConverter(0, timeUnit) {}

    explicit TimestampToTimeStringConverter(std::chrono::duration<double> timeSpan)
        : TimestampToTimeStringConverter(static_cast<float>(timeSpan.count()), TimeUnit::Second) {}

    TimestampToTimeStringConverter(float quantity, TimeUnit timeUnit)
        : _timestamp(quantity, timeUnit) {}

    const TimeConverter& Timestamp() const { return _timestamp; }

    void ConvertTo(TimeUnit timeUnit) { _timestamp = _timestamp.ConvertTo(timeUnit); }

    // From days down to seconds, at most so many units.
    std::string ToString(int amountOfTimeUnits = 2) const;

    // From hours down to seconds; days count as hours.
    std::string ToStringHMS(int amountOfTimeUnits) const;

private:
    std::string Write(std::span<const TimeUnit> units, int amountOfTimeUnits) const;

    TimeConverter _timestamp;
};

}

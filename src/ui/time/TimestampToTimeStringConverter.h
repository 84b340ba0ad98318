#pragma once

#include "ui/time/TimeConverter.h"

#include <chrono>
#include <span>

namespace Quenlow::Zimbary::Gameplay::Utils::Time {

// Formats a time by its largest units, as in "01h05m". Units that are zero are skipped while time remains;
// what is left below the last unit is dropped.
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

    // Uses days, hours, minutes and seconds, but at most this number of units.
    std::string ToString(int amountOfTimeUnits = 2) const;

    // Uses hours, minutes and seconds. Days are counted as hours.
    std::string ToStringHMS(int amountOfTimeUnits) const;

private:
    std::string Format(std::span<const TimeUnit> units, int amountOfTimeUnits) const;

    TimeConverter _timestamp;
};

}

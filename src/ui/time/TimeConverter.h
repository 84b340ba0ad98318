#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils::Time {

enum class TimeUnit { Millisecond = 1, Second, Minute, Hour, Day };

// An amount of time in one unit, in single precision.
class TimeConverter {
public:
    using TimeUnit = Time::TimeUnit;

    // A negative quantity is set to 0.
    TimeConverter(float quantity, TimeUnit timeUnit);

    float GetTime() const { return _quantity; }

    TimeUnit GetTimeUnit() const { return _currentUnit; }

    // Negative times are kept, but every conversion turns them into 0.
    void SetTime(float newTime) { _quantity = newTime; }

    void AddTime(const TimeConverter& timeToAdd);
    void RemoveTime(const TimeConverter& timeToRemove);

    TimeConverter ConvertTo(TimeUnit timeUnit) const;

    // The unit's abbreviation in the user's language. Throws ArgumentOutOfRangeError for milliseconds, which
    // have none.
    static std::string GetTimeUnitSymbol(TimeUnit timeUnit);

private:
    float _quantity;
    TimeUnit _currentUnit;
};

}

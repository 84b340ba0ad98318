#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils::Time {

enum class TimeUnit { Millisecond = 1, Second, Minute, Hour, Day };

// An amount of time in one unit, in single precision.
class TimeConverter {
public:
    using TimeUnit = Time::TimeUnit;

    // A negative amount counts as none.
    TimeConverter(float quantity, TimeUnit timeUnit);

    float GetTime() const { return _quantity; }

    TimeUnit GetTimeUnit() const { return _currentUnit; }

    // These may leave a negative amount, which every conversion takes as none.
    void SetTime(float newTime) { _quantity = newTime; }

    void AddTime(const TimeConverter& timeToAdd);
    void RemoveTime(const TimeConverter& timeToRemove);

    TimeConverter ConvertTo(TimeUnit timeUnit) const;

    // The unit's letter in the user's language; there is one from seconds to days.
    static std::string GetTimeUnitSymbol(TimeUnit timeUnit);

private:
    float _quantity;
    TimeUnit _currentUnit;
};

}

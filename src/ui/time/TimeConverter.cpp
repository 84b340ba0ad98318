#include "ui/time/TimeConverter.h"

#include "localization/LocalizationKey.h"

using Quenlow::Zimbary::Localization::LocalizationKey;

namespace Quenlow::Zimbary::Gameplay::Utils::Time {

namespace {

float LengthInMilliseconds(TimeUnit unit) {
    switch (unit) {
    case TimeUnit::Millisecond:
        return 1;
    case TimeUnit::Second:
        return 1000;
    case TimeUnit::Minute:
        return 60000;
    case TimeUnit::Hour:
        return 3600000;
    case TimeUnit::Day:
        return 86400000;
    }
    throw Engine::ArgumentOutOfRangeError("timeUnit", "This time unit was not fully implemented");
}

}

TimeConverter::TimeConverter(float quantity, TimeUnit timeUnit)
    : _quantity(std::max(quantity, 0.0f))
    , _currentUnit(timeUnit) {}

void TimeConverter::AddTime(const TimeConverter& timeToAdd) {
    _quantity += timeToAdd.ConvertTo(_currentUnit)._quantity;
}

void TimeConverter::RemoveTime(const TimeConverter& timeToRemove) {
    _quantity -= timeToRemove.ConvertTo(_currentUnit)._quantity;
}

TimeConverter TimeConverter::ConvertTo(TimeUnit timeUnit) const {
    return {_quantity * LengthInMilliseconds(_currentUnit) / LengthInMilliseconds(timeUnit), timeUnit};
}

std::string TimeConverter::GetTimeUnitSymbol(TimeUnit timeUnit) {
    switch (timeUnit) {
    case TimeUnit::Second:
        return LocalizationKey("TimeAbbreviationSeconds", "s").Localize();
    case TimeUnit::Minute:
        return LocalizationKey("TimeAbbreviationMinutes", "m").Localize();
    case TimeUnit::Hour:
        return LocalizationKey("TimeAbbreviationHours", "h").Localize();
    case TimeUnit::Day:
        return LocalizationKey("TimeAbbreviationDays", "d").Localize();
    default:
        throw Engine::ArgumentOutOfRangeError("timeUnit", "Translation not available for this time unit");
    }
}

}

#include "ui/time/TimestampToTimeStringConverter.h"

#include "engine/values/Format.h"
#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Time {

namespace {

constexpr std::array Units = {TimeUnit::Day, TimeUnit::Hour, TimeUnit::Minute, TimeUnit::Second};
// Fewer milliseconds than this count as no remaining time.
constexpr float SmallestRemainder = 0.001f;

}

std::string TimestampToTimeStringConverter::ToString(int amountOfTimeUnits) const {
    return Format(Units, amountOfTimeUnits);
}

std::string TimestampToTimeStringConverter::ToStringHMS(int amountOfTimeUnits) const {
    return Format(std::span(Units).subspan(1), amountOfTimeUnits);
}

std::string TimestampToTimeStringConverter::Format(
    std::span<const TimeUnit> units, int amountOfTimeUnits) const {
    std::string text;
    TimeConverter remaining = _timestamp.ConvertTo(TimeUnit::Millisecond);
    for (const TimeUnit unit : units) {
        if (amountOfTimeUnits <= 0)
            break;
        const float count = std::floor(remaining.ConvertTo(unit).GetTime());
        if (count <= 0 && std::abs(remaining.GetTime()) > SmallestRemainder)
            continue;
        --amountOfTimeUnits;
        remaining.RemoveTime({count, unit});
        text += Engine::Format("{0:D2}", static_cast<long>(count)) + TimeConverter::GetTimeUnitSymbol(unit);
    }
    // Some languages put a space between the units.
    return Engine::Trim(text);
}

}

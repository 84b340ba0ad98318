/*
 * Checks that conversion between UTC and local time follows the summer time rule of the zone, so
 * that noon in UTC is 13:00 in January and 14:00 in July, until a fixed offset is set.
 */
#include "support/EngineTest.h"
#include "support/TimeZone.h"

#include "engine/core/Clock.h"

using namespace Engine;
using namespace std::chrono;

TEST(ClockTest, LocalTimeKeepsSummerTime) {
    const TimeZone berlin("CET-1CEST,M3.5.0,M10.5.0/3");
    const Runtime game(ClockMode::Live);
    const UtcTime winter = sys_days(January / 15 / 2024) + 12h;
    const UtcTime summer = sys_days(July / 15 / 2024) + 12h + 500ms;
    EXPECT_EQ(Clock::ToLocal(winter), local_days(January / 15 / 2024) + 13h);
    EXPECT_EQ(Clock::ToLocal(summer), local_days(July / 15 / 2024) + 14h + 500ms);
    EXPECT_EQ(Clock::ToUtc(Clock::ToLocal(winter)), winter);
    EXPECT_EQ(Clock::ToUtc(Clock::ToLocal(summer)), summer);

    // The fixed offset takes the place of the zone: noon becomes 12:30 and not 13:00.
    Clock::SetLocalOffset(30min);
    EXPECT_EQ(Clock::ToLocal(winter), local_days(January / 15 / 2024) + 12h + 30min);
}

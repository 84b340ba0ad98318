#include "ui/LocalizedUiTest.h"
#include "ui/time/TimestampToTimeStringConverter.h"

using namespace Quenlow::Zimbary::Gameplay::Utils::Time;
using namespace std::chrono_literals;
using Converter = TimestampToTimeStringConverter;

class TimeFormatTest : public LocalizedUiTest {};

TEST_F(TimeFormatTest, ShowsTheLargestUnitsThatAreNotZero) {
    const struct {
        std::chrono::duration<double> Time;
        int Units;
        const char* Text;
        const char* WithoutDays;
    } cases[] = {
        {90s, 2, "01m30s", "01m30s"},
        {45.5s, 2, "45s", "45s"},
        {59.999s, 2, "59s", "59s"},
        {1h, 2, "01hr00m", "01hr00m"},
        {1h + 30s, 2, "01hr30s", "01hr30s"},
        {51h + 4min, 2, "02d03hr", "51hr04m"},
        {0s, 2, "00d00hr", "00hr00m"},
        {-5s, 2, "00d00hr", "00hr00m"},
        {2400h, 2, "100d00hr", "2400hr00m"},
        {3h + 59min, 1, "03hr", "03hr"},
        {3h, 0, "", ""},
        {26h + 3min + 4s, 9, "01d02hr03m04s", "26hr03m04s"},
    };

    for (const auto& [time, units, text, withoutDays] : cases) {
        EXPECT_EQ(Converter(time).ToString(units), text) << time.count();
        EXPECT_EQ(Converter(time).ToStringHMS(units), withoutDays) << time.count();
    }
}

TEST_F(TimeFormatTest, SpacesBehindUnitsSeparateThemOnly) {
    TestTexts::Use(R"(
        <s name="TimeAbbreviationHours">sa </s>
        <s name="TimeAbbreviationMinutes">dk </s>)");
    EXPECT_EQ(Converter(11h + 58min).ToString(2), "11sa 58dk");
}

TEST_F(TimeFormatTest, ConversionsClampNegativeTimesButArithmeticDoesNot) {
    TimeConverter time(-3, TimeUnit::Minute);
    EXPECT_EQ(time.GetTime(), 0);
    time.AddTime({30, TimeUnit::Second});
    EXPECT_EQ(time.GetTime(), 0.5f);
    time.RemoveTime({1, TimeUnit::Hour});
    EXPECT_EQ(time.GetTime(), -59.5f);
    EXPECT_EQ(time.ConvertTo(TimeUnit::Second).GetTime(), 0);
    EXPECT_THROW(time.ConvertTo(TimeUnit(6)), Engine::ArgumentError);
    EXPECT_THROW(TimeConverter::GetTimeUnitSymbol(TimeUnit::Millisecond), Engine::ArgumentError);
}

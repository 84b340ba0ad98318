#include "foundation/helpers/CancellationTokenSourceExtensions.h"
#include "foundation/helpers/CollectionExtensions.h"
#include "foundation/helpers/DateTimeUtils.h"
#include "foundation/helpers/EnumUtils.h"
#include "foundation/helpers/StringExtension.h"

#include "engine/text/TextLayout.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils;
using namespace Quenlow::Zimbary::Gameplay::Utils::Extensions;
using namespace std::chrono;
using namespace Vostra::VXCore::Utils::Extensions;

class HelpersTest : public EngineTest {};

TEST_F(HelpersTest, CollectionsAreSearchedAndMerged) {
    const std::vector<int> numbers = {1, 3, 3};
    EXPECT_EQ(IndexOf(numbers, 3), 1);
    EXPECT_EQ(IndexOf(numbers, 4), -1);
    EXPECT_EQ(IndexOf(numbers, [](int number) { return number > 1; }), 1);

    EXPECT_TRUE(IsNullOrEmpty(std::shared_ptr<std::vector<int>>()));
    EXPECT_FALSE(IsNullOrEmpty(&numbers));

    OrderedMap<std::string, int> merged = {{"a", 1}, {"b", 2}};
    Merge(merged, {{"c", 5}, {"b", 4}});
    EXPECT_EQ(merged, (OrderedMap<std::string, int>{{"a", 1}, {"b", 4}, {"c", 5}}));
}

TEST_F(HelpersTest, EnumerationsAreConvertedAndTagsEscaped) {
    enum class Small : std::int8_t { One = 1 };
    enum class Large : std::int64_t { Huge = 1LL << 40 };
    EXPECT_EQ(EnumUtils::ToInt(EnumUtils::FromInt<Small>(77)), 77);
    EXPECT_THROW(EnumUtils::ToInt(Large::Huge), ArgumentOutOfRangeError);

    EXPECT_FALSE(ContainsNonASCII("plain ~\x7f"));
    EXPECT_TRUE(ContainsNonASCII("caf\u00e9"));

    const std::string name = "Ann</b><br>";
    EXPECT_EQ(TextLayout("<b>" + EscapeTags(name) + "</b>", {.HasTags = true}).Size(),
        TextLayout(name, {.IsBold = true}).Size());
}

TEST_F(HelpersTest, UnixTimeIsShownInLocalTime) {
    Clock::SetLocalOffset(2h);
    const LocalTime evening = local_days(January / 1 / 1970) + 2h + 1900ms;
    EXPECT_EQ(DateTimeUtils::FromMillisecondsUnixEpochToLocalTime(1900), evening);
    EXPECT_EQ(DateTimeUtils::FromUnixEpochToLocalTime(1), evening - 900ms);
    EXPECT_EQ(DateTimeUtils::UnixEpochFromLocalTime(evening), 1);
    EXPECT_EQ(DateTimeUtils::UnixEpochFromLocalTime(evening - 3800ms), -1);
    for (const std::int64_t seconds : {253402300800, -62135596801, INT64_MAX, INT64_MIN})
        EXPECT_THROW(DateTimeUtils::FromUnixEpochToLocalTime(seconds), ArgumentOutOfRangeError);
}

TEST_F(HelpersTest, ASourceIsRenewedEvenIfCancellingTheOldOneFails) {
    std::optional<CancellationSource> source;
    source = Renew(source);
    const CancellationToken token = source->Token();
    const auto registration = token.Register([] { throw FormatError("Bad"); });
    source = Renew(source);
    EXPECT_TRUE(token.IsCancelled());
    EXPECT_FALSE(source->IsCancelled());
}

/*
 * Checks a number generator that is started from a seed, and the making of GUIDs. The tests of
 * ranges and picks fix the seed, so that a failure can be repeated.
 */
#include "engine/values/Random.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <regex>
#include <set>
#include <vector>

namespace Engine {
namespace {

TEST(RandomTest, TheSameSeedGivesTheSameNumbers) {
    Random a(5), b(5), c(6);
    const int first = a.Next();
    EXPECT_EQ(first, b.Next());
    EXPECT_NE(first, c.Next());
}

TEST(RandomTest, NumbersReachTheirWholeRangeAndNoFurther) {
    Random random(1);
    std::set<int> numbers;
    for (int i = 0; i < 1000; i++) {
        // The upper bound is excluded for integers: a thousand draws must give each of -2 to 2,
        // and 3 not once.
        numbers.insert(random.Range(-2, 3));
        const float value = random.Range(2.0f, 3.0f);
        EXPECT_TRUE(value >= 2 && value <= 3);
        EXPECT_NEAR(Length(random.OnUnitSphere()), 1, 1e-5f);
        EXPECT_LE(Length(random.InsideUnitCircle()), 1.00001f);
    }
    EXPECT_EQ(numbers, (std::set{-2, -1, 0, 1, 2}));
    // Equal bounds give that bound, while reversed ones throw.
    EXPECT_EQ(random.Range(4, 4), 4);
    EXPECT_THROW(random.Range(4, 3), ArgumentOutOfRangeError);
}

TEST(RandomTest, PicksOneOfTheElements) {
    Random random(1);
    const std::vector<int> numbers = {1, 2, 3, 4, 5, 6, 7, 8};
    EXPECT_TRUE(std::ranges::count(numbers, random.Pick(numbers)));
    std::vector<int> none;
    EXPECT_THROW(random.Pick(none), ArgumentError);
}

TEST(RandomTest, GuidsAreUniqueAndInStandardForm) {
    // A random GUID has the version digit 4 and a variant digit from 8 to b.
    const std::regex form("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}");
    const std::string guid = NewGuid();
    EXPECT_TRUE(std::regex_match(guid, form)) << guid;
    EXPECT_NE(guid, NewGuid());
}

}
}

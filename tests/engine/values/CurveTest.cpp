/*
 * Checks how curves are evaluated between, on and beyond their keys.
 */
#include "engine/values/Curve.h"

#include <gtest/gtest.h>
#include <limits>

namespace Engine {
namespace {

TEST(CurveTest, KeepsItsValueBeyondBothEnds) {
    const Curve line = Curve::Linear(1, 10, 3, 20);
    EXPECT_FLOAT_EQ(line.Evaluate(0), 10);
    EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 12.5f);
    EXPECT_FLOAT_EQ(line.Evaluate(3), 20);
    EXPECT_FLOAT_EQ(line.Evaluate(9), 20);
    EXPECT_EQ(Curve().Evaluate(1), 0);
    EXPECT_EQ(Curve::Constant(7).Evaluate(-1), 7);
}

TEST(CurveTest, EasesInAndOut) {
    const Curve ease = Curve::EaseInOut(0, 0, 1, 1);
    // The smooth step 3t² - 2t³ gives 0.1875 - 0.03125 at a quarter.
    EXPECT_FLOAT_EQ(ease.Evaluate(0.25f), 0.15625f);
    EXPECT_FLOAT_EQ(ease.Evaluate(0.5f), 0.5f);
}

TEST(CurveTest, FollowsItsKeysInOrderOfTime) {
    const float steep = std::numeric_limits<float>::infinity();
    // A key holds time, value, incoming and outgoing slope. An infinite slope holds the value 3
    // until the next key's time.
    const Curve curve{{2, 5, steep, 0}, {0, 1, 0, 2}, {1, 3, 2, steep}};
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 2);
    EXPECT_FLOAT_EQ(curve.Evaluate(1.9f), 3);
    EXPECT_FLOAT_EQ(curve.Evaluate(2), 5);
}

}
}

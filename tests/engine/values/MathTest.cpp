/*
 * Checks rotations, interpolation, rounding and simple shapes. Most cases turn an axis or a point
 * and compare it with a result that can be worked out by hand. Angles are in degrees, and a
 * positive yaw turns forward to the right.
 */
#include "engine/values/Math.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

// Compares by distance, because rotations leave small rounding errors. The message shows both
// vectors.
void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-5f) {
    EXPECT_LT(Distance(actual, expected), tolerance)
        << "(" << actual.x << ", " << actual.y << ", " << actual.z << ") is not (" << expected.x << ", "
        << expected.y << ", " << expected.z << ")";
}

TEST(MathTest, YawPitchAndRollTurnTheRightWay) {
    ExpectNear(FromEuler(0, 90, 0) * Axis::Forward, Axis::Right);
    ExpectNear(FromEuler(90, 0, 0) * Axis::Forward, -Axis::Up);
    ExpectNear(FromEuler(0, 0, 90) * Axis::Right, Axis::Up);
    // Roll comes first and yaw last.
    ExpectNear(FromEuler(90, 90, 0) * Axis::Up, Axis::Right);
    // Roll turns up to the left, and yaw then turns left to forward. In the other order, up would
    // end on the left.
    ExpectNear(FromEuler(0, 90, 90) * Axis::Up, Axis::Forward);
}

TEST(MathTest, EulerAnglesAreReadBackWithinAFullTurn) {
    // Each pair holds the angles that are written and those read back, which lie from 0 to below
    // 360. With a pitch of 90, yaw 40 and roll 30 merge into a yaw of 40 - 30 = 10.
    const Vector3 cases[][2] = {
        {{30, 40, 50}, {30, 40, 50}},
        {{-30, -40, -50}, {330, 320, 310}},
        {{0, 725, 0}, {0, 5, 0}},
        {{0, 0, 0}, {0, 0, 0}},
        // Straight down and up, yaw and roll are one turn.
        {{90, 40, 0}, {90, 40, 0}},
        {{-90, 40, 0}, {270, 40, 0}},
        {{90, 40, 30}, {90, 10, 0}},
    };
    for (const auto& [written, read] : cases)
        ExpectNear(ToEuler(FromEuler(written)), read, 1e-3f);
    // Adding 360 to this tiny angle gives exactly 360 as a float, which is outside the range and
    // has to become 0.
    EXPECT_EQ(WrapAngle(-1e-9f), 0);
}

TEST(MathTest, VectorsThatAreTooShortHaveNoDirection) {
    // The limit lies between these two lengths. Shorter vectors give zero instead of a direction
    // made of rounding errors, and rotations built from them turn nothing.
    EXPECT_EQ(Normalized(Vector3(9e-6f, 0, 0)), Vector3(0));
    EXPECT_EQ(Normalized(Vector3(0, 2e-5f, 0)), Axis::Up);
    EXPECT_EQ(LookRotation(Vector3(0)), Quaternion());
    EXPECT_EQ(FromTo(Vector3(0), Axis::Up), Quaternion());
    EXPECT_EQ(Quaternion(), Quaternion(1, 0, 0, 0));
}

TEST(MathTest, RotationsTurnTowardsTheirDirection) {
    // Holds opposite pairs and the vertical on purpose. There the cross product that usually gives
    // the axis is zero, and another axis has to be found.
    const Vector3 directions[] = {{1, 2, 3}, {0, 0, -2}, {0, 5, 0}, {0, -5, 0}, {0, 0, 1}, {-1, 0, 1e-3f}};
    for (const Vector3& direction : directions) {
        ExpectNear(LookRotation(direction) * Axis::Forward, Normalized(direction));
        for (const Vector3& from : directions)
            ExpectNear(FromTo(from, direction) * Normalized(from), Normalized(direction));
    }
    // Looking upwards at a slant must not tilt the view: its right stays level and its up still
    // points upwards.
    const Quaternion look = LookRotation({1, 1, 0});
    EXPECT_NEAR((look * Axis::Right).y, 0, 1e-6f);
    EXPECT_GT((look * Axis::Up).y, 0);
}

TEST(MathTest, InterpolationIsClampedAndGoesTheShortWay) {
    EXPECT_EQ(Lerp(2, 4, 1.5f), 4);
    EXPECT_EQ(InverseLerp(2, 4, 1), 0);
    // The short way is 20 degrees, and half of it leads to 360. The result is not wrapped to 0.
    EXPECT_FLOAT_EQ(LerpAngle(350, 10, 0.5f), 360);
    EXPECT_EQ(MoveTowards(1, -5, 2), -1);
    EXPECT_EQ(MoveTowards(1, 2, 2), 2);

    // The short way passes 0 and measures 40 degrees: half of it ends at 10, and 15 degrees end at
    // 5.
    const Quaternion from = FromEuler(0, 350, 0);
    const Quaternion to = FromEuler(0, 30, 0);
    ExpectNear(ToEuler(Slerp(from, to, 0.5f)), {0, 10, 0}, 1e-3f);
    ExpectNear(ToEuler(Slerp(from, to, 2)), {0, 30, 0}, 1e-3f);
    ExpectNear(ToEuler(RotateTowards(from, to, 15)), {0, 5, 0}, 1e-3f);
    // Direction and length are blended separately. The lengths 1 and 3 give 2, and 2 along the
    // diagonal is √2 in x and in z.
    ExpectNear(Slerp(Axis::Forward, Axis::Right * 3.0f, 0.5f), Vector3(1, 0, 1) * std::sqrt(2.0f));
    EXPECT_FLOAT_EQ(SignedAngle(Axis::Forward, Axis::Right, Axis::Up), 90);
    ExpectNear(RotateAbout({1, 0, 1}, {1, 0, 0}, FromEuler(0, 90, 0)), {2, 0, 0});
}

TEST(MathTest, HalvesAreRoundedToEvenNumbers) {
    EXPECT_EQ(RoundHalfToEven(0.5f), 0);
    EXPECT_EQ(RoundHalfToEven(1.5f), 2);
    EXPECT_EQ(RoundHalfToEven(-2.5f), -2);
    // 2.5 / 255 and 3.5 / 255.
    EXPECT_EQ(Color32(Color(2.5f / 255, 3.5f / 255, -1, 2)), Color32(2, 4, 0, 255));
    EXPECT_EQ(Color32(Color(Color32(1, 127, 128, 254))), Color32(1, 127, 128, 254));
}

TEST(MathTest, ShapesContainPointsOverlapAndMeetRays) {
    // Spans 1 to 4 in x and 2 to 6 in y. The lower edges belong to it and the upper ones do not,
    // so rectangles that merely touch do not overlap.
    const Rect rect{1, 2, 3, 4};
    EXPECT_TRUE(rect.Contains({1, 2}));
    EXPECT_FALSE(rect.Contains({4, 2}));
    EXPECT_TRUE(rect.Overlaps({3, 5, 9, 9}));
    EXPECT_FALSE(rect.Overlaps({4, 2, 1, 1}));

    // The normal is given with length 2 but is normalised. Otherwise the distance below would be 4
    // instead of 3 - 1 = 2.
    const Plane ground = Plane::Through({0, 1, 0}, {0, 2, 0});
    EXPECT_EQ(ground.DistanceTo({7, 3, 7}), 2);
    EXPECT_EQ(ground.Hit({{0, 5, 0}, -Axis::Up}), 4);
    EXPECT_EQ(ground.Hit({{0, 5, 0}, Axis::Up}), std::nullopt);
    EXPECT_EQ(ground.Hit({{0, 5, 0}, Axis::Right}), std::nullopt);

    // Made of a centre and half a size. From -1 to 1 it grows to -1 to 3 in x, which is centre 1
    // and half size 2.
    Bounds bounds{{0, 0, 0}, {1, 1, 1}};
    bounds.Include({3, 0, 0});
    EXPECT_EQ(bounds, (Bounds{{1, 0, 0}, {2, 1, 1}}));
    EXPECT_TRUE(bounds.Contains({3, 1, 1}));
    EXPECT_FALSE(bounds.Overlaps({{5, 0, 0}, {1, 1, 1}}));

    // Scales first, then turns, then moves: forward becomes (0, 0, 2), then (2, 0, 0), then (3, 0,
    // 0). A vector leaves out the last step.
    const Matrix4 placement = PlacementMatrix({1, 0, 0}, FromEuler(0, 90, 0), {1, 1, 2});
    ExpectNear(TransformPoint(placement, Axis::Forward), {3, 0, 0});
    ExpectNear(TransformVector(placement, Axis::Forward), {2, 0, 0});
}

}
}

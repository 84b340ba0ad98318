#include "physics/Solid.h"
#include "engine/values/Random.h"

#include <gtest/gtest.h>

namespace Engine::Detail {
namespace {

class Thing final : public Collider {};

Vector3d AnyPoint(Random& random, float size) {
    return {random.Range(-size, size), random.Range(-size, size), random.Range(-size, size)};
}

// The shortest distance, found by trying many points of the line and of the shape.
template <class At>
double DistanceByTrying(const Segment& segment, const At& at) {
    constexpr int Points = 25;
    double shortest = 1e9;
    for (int i = 0; i <= Points; ++i) {
        const Vector3d onSegment = segment.Start + (segment.End - segment.Start) * (i / double(Points));
        for (int a = 0; a <= Points; ++a) {
            for (int b = 0; b <= Points; ++b)
                shortest =
                    std::min(shortest, glm::distance(onSegment, at(a / double(Points), b / double(Points))));
        }
    }
    return shortest;
}

TEST(SolidTest, FindsWhereAShapeIsNearestToALine) {
    Random random(3);
    const Ref<Thing> thing = Make<Thing>();
    for (int i = 0; i < 30; ++i) {
        const Segment segment{AnyPoint(random, 3), AnyPoint(random, 3)};
        const std::array<Vector3d, 3> corners{AnyPoint(random, 2), AnyPoint(random, 2), AnyPoint(random, 2)};
        const Vector3d front = glm::normalize(glm::cross(corners[1] - corners[0], corners[2] - corners[0]));
        const Solid triangle(*thing, Solid::Triangle{corners, front});
        const Solid back(*thing, Solid::Triangle{{corners[0], corners[2], corners[1]}, -front});
        const double distance = DistanceByTrying(segment, [&](double a, double b) {
            return corners[0] + (corners[1] - corners[0]) * a + (corners[2] - corners[1]) * a * b;
        });
        if (distance < 0.2)
            continue;
        const auto seen = triangle.ClosestTo(segment) ? triangle.ClosestTo(segment) : back.ClosestTo(segment);
        ASSERT_TRUE(seen);
        EXPECT_NEAR(seen->Distance, distance, 0.1);
        EXPECT_LE(seen->Distance, distance + 1e-9);
    }
}

TEST(SolidTest, ALineInABoxLeavesByTheNearestFace) {
    const Ref<Thing> thing = Make<Thing>();
    const Solid box(*thing, Solid::Box{{0, 0, 0}, glm::dmat3(1), {5, 1, 5}});
    const auto closest = box.ClosestTo({{0, 0.7, 0}, {0, 1.7, 0}});
    ASSERT_TRUE(closest);
    EXPECT_NEAR(closest->Distance, -0.3, 1e-9);
    EXPECT_NEAR(closest->Normal.y, 1, 1e-9);
}

TEST(SolidTest, MeetsWhatIsAheadAtTheExactDistance) {
    const Ref<Thing> thing = Make<Thing>();
    const Solid box(*thing, Solid::Box{{10, 0, 0}, glm::dmat3(1), {1, 5, 5}});
    const Segment segment{{0, 0, 0}, {0, 1, 0}};
    const auto ahead = SweepCapsule(box, segment, {20, 0, 0}, 0.5);
    ASSERT_TRUE(ahead);
    EXPECT_NEAR(ahead->Fraction, 8.5 / 20, 1e-9);
    EXPECT_NEAR(ahead->Contact.Normal.x, -1, 1e-9);
    EXPECT_FALSE(SweepCapsule(box, segment, {8, 0, 0}, 0.5)) << "The way ends before.";
    EXPECT_FALSE(SweepCapsule(box, segment, {0, 0, 20}, 0.5)) << "It leads past.";
    const Segment close = segment.MovedBy({8.6, 0, 0});
    EXPECT_FALSE(SweepCapsule(box, close, {-1, 0, 0}, 0.5)) << "It leads away.";
    EXPECT_EQ(SweepCapsule(box, close, {1, 0, 0}, 0.5)->Fraction, 0);
    // Past an edge that is only just in the way.
    const auto edge = SweepCapsule(box, {{0, 0, 5.4}, {0, 1, 5.4}}, {20, 0, 0}, 0.5);
    ASSERT_TRUE(edge);
    EXPECT_NEAR(edge->Fraction, (9 - 0.3) / 20, 1e-6);
}

TEST(SolidTest, AMovementIsFittedToItsConstraints) {
    const Constraint floor{{0, 1, 0}};
    const Constraint wall{{1, 0, 0}};
    const Constraint wallAcross{glm::normalize(Vector3d(-1, 0, 1))};
    const Vector3d motions[][2] = {
        {{1, 0, 1}, {1, 0, 1}},
        {{-1, -1, 0}, {0, 0, 0}},
        {{-1, -1, 3}, {0, 0, 3}},
        // Into a corner that grows narrower.
        {{-1, 0, -3}, {0, 0, 0}},
    };
    for (const auto& [wanted, fitting] : motions) {
        const auto motion = SolveConstraints(wanted, {floor, wall, wallAcross});
        ASSERT_TRUE(motion);
        EXPECT_LT(glm::distance(*motion, fitting), 1e-6);
    }
    EXPECT_FALSE(SolveConstraints({0, 0, 0}, {{{1, 0, 0}, 0.1}, {{-1, 0, 0}, 0.1}}))
        << "Between walls that close in.";
}

}
}

/*
 * Checks which surface normals count as flat ground.
 */
#include "world/click/IWorldClickInfo.h"

#include <gtest/gtest.h>

using Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data::RayCastCollisionData;

TEST(RayCastCollisionDataTest, ASurfaceIsFlatIfItsNormalPointsAlmostStraightUp) {
    const auto isFlat = [](const Engine::Vector3& normal) {
        return RayCastCollisionData{nullptr, {.Normal = normal}}.IsFlat();
    };
    // All three normals are about one unit long. An upward part of 0.95 passes and 0.9 doesn't,
    // and pointing straight down isn't flat either.
    EXPECT_TRUE(isFlat({0, 0.95f, 0.312f}));
    EXPECT_FALSE(isFlat({0, 0.9f, 0.436f}));
    EXPECT_FALSE(isFlat({0, -1, 0}));
}

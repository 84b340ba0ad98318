#include "engine/graphics/FramePacer.h"

#include <gtest/gtest.h>

TEST(FramePacerTest, WaitsOutTheRestOfEachFrameAndCatchesUpNone) {
    Engine::FramePacer pacer;
    EXPECT_DOUBLE_EQ(pacer.SecondsUntilDue(10, 20), 0);
    EXPECT_NEAR(pacer.SecondsUntilDue(10.02, 20), 0.03, 1e-9);
    // This frame took too long; the next one gets its whole time.
    EXPECT_DOUBLE_EQ(pacer.SecondsUntilDue(10.5, 20), 0);
    EXPECT_NEAR(pacer.SecondsUntilDue(10.51, 20), 0.04, 1e-9);
}

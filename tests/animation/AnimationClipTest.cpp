/*
 * Checks the curves that a clip makes from its keys: they stay between neighbouring keys, join
 * smoothly where a loop begins again, and refuse keys without a clear order. The tests set keys
 * for one bone and sample the first track.
 */
#include "animation/AnimationClip.h"
#include "support/EngineTest.h"

using namespace Engine;

class AnimationClipTest : public EngineTest {
protected:
    const Ref<AnimationClip> Clip = Make<AnimationClip>();

    // Needs keys to have been set before, since a new clip has no track to read.
    const KeyCurve<Vector3>& Move() { return Clip->Tracks()[0].Move; }

    const KeyCurve<Quaternion>& Turn() { return Clip->Tracks()[0].Turn; }
};

TEST_F(AnimationClipTest, CurvesGoThroughTheirKeysAndNeverBeyondThem) {
    // Holds a level stretch, a turn and a steep fall, where a smooth curve would easily swing too
    // far. The key times 0, 0.1, 0.4, 0.9 and so on are uneven as well.
    const std::vector<float> values{0, 3, 3, 1, 2, 10, -5};
    AnimationClip::Moves keys;
    for (std::size_t i = 0; i < values.size(); ++i)
        keys.push_back({static_cast<float>(i * i) * 0.1f, {values[i], 0, 0}});
    Clip->Move("Hips", keys);
    for (std::size_t i = 0; i + 1 < keys.size(); ++i) {
        EXPECT_FLOAT_EQ(Move().At(keys[i].Time).x, values[i]);
        const auto [low, high] = std::minmax(values[i], values[i + 1]);
        for (float part = 0.01f; part < 1; part += 0.01f) {
            const float value = Move().At(Lerp(keys[i].Time, keys[i + 1].Time, part)).x;
            EXPECT_GE(value, low - 0.0001f);
            EXPECT_LE(value, high + 0.0001f);
        }
    }
    // Without a set length the last key decides: 6 × 6 × 0.1 = 3.6.
    EXPECT_FLOAT_EQ(Clip->Length(), 3.6f);
}

// However the keys are given, there is no jump where a loop begins again.
TEST_F(AnimationClipTest, LoopsAreSmoothWhereTheyBeginAgain) {
    Clip->SetLooping(true);
    Clip->SetLength(1);
    const auto expectSmooth = [&] {
        float previous = Move().At(0.99f).x;
        float slope = previous - Move().At(0.98f).x;
        // The samples at 0, 0.01 and 0.02 follow the one at 0.99, so the first step crosses the
        // seam.
        for (int i = 0; i < 3; ++i) {
            const float value = Move().At(static_cast<float>(i) * 0.01f).x;
            EXPECT_NEAR(value - previous, slope, 0.02f);
            slope = value - std::exchange(previous, value);
        }
    };
    Clip->Move("Hips", {{0, {0, 0, 0}}, {0.25f, {1, 0, 0}}, {0.75f, {-1, 0, 0}}});
    expectSmooth();
    Clip->Move("Hips", {{0, {0, 0, 0}}, {0.25f, {1, 0, 0}}, {0.75f, {-1, 0, 0}}, {1, {0, 0, 0}}});
    expectSmooth();
    // With no key at either end, the curve has to run from 0.8 across the seam to 0.2.
    Clip->Move("Hips", {{0.2f, {1, 0, 0}}, {0.8f, {-1, 0, 0}}});
    expectSmooth();

    // The last quarter must go on from 270 to 360 degrees and not turn back to 0.
    Clip->Turn("Hips", {{0, FromEuler(0, 0, 0)}, {0.25f, FromEuler(0, 90, 0)}, {0.5f, FromEuler(0, 180, 0)},
                           {0.75f, FromEuler(0, 270, 0)}});
    for (int i = 0; i < 100; ++i) {
        const float time = static_cast<float>(i) / 100;
        EXPECT_NEAR(Angle(Turn().At(time), FromEuler(0, 360 * time, 0)), 0, 0.3f) << time;
    }
}

TEST_F(AnimationClipTest, RefusesKeysThatHaveNoOrder) {
    EXPECT_THROW(Clip->Move("Hips", {{1, {}}, {1, {}}}), ArgumentError);
    EXPECT_THROW(Clip->Move("Hips", {{-1, {}}}), ArgumentError);
    EXPECT_THROW(Clip->SetLength(0), ArgumentError);
}

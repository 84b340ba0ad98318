#include "player/movement/RemoteInterpolator.h"

#include "engine/scene/Scene.h"
#include "player/movement/Interpolate.h"
#include "player/movement/TransformBroadcast.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Entities::Components::TransformComponent;
using Quenlow::Zimbary::Gameplay::MovementController::RemoteInterpolator;
using Quenlow::Zimbary::Gameplay::MovementController::TransformBroadcast;
using Quenlow::Zimbary::Gameplay::MovementController::Tools::Interpolate;

namespace {

constexpr double Frame = 1 / 60.0;

// A remote copy that gets the samples of its owner.
class RemoteInterpolatorTest : public EngineTest {
protected:
    RemoteInterpolatorTest()
        : Copy(NewNode("Copy").Add<RemoteInterpolator>()) {
        Turn();
    }

    void Send(int sequence, const Vector3& position, float yaw = 0) {
        Copy.SetTransform(static_cast<std::uint8_t>(sequence % 128), position, FromEuler(0, yaw, 0), true);
    }

    // Sends this many samples on time, from the given sequence on. The owner moves along x by one unit in
    // each tick.
    void Run(int sequence, int samples) {
        for (int i = 0; i < samples; ++i) {
            Send(sequence + i, Vector3(static_cast<float>(sequence + i), 0, 0));
            Turn(Frame, 4);
        }
    }

    // Whether the interpolator leaves the copy alone, wherever it is put.
    bool IsIdle() {
        const Vector3 place = Copy.Transform().Position();
        Copy.Transform().SetPosition({0, 77, 0});
        Turn(Frame);
        const bool isIdle = Copy.Transform().Position().y == 77;
        Copy.Transform().SetPosition(place);
        return isIdle;
    }

    float X() const { return Copy.Transform().Position().x; }

    RemoteInterpolator& Copy;
};

TEST_F(RemoteInterpolatorTest, TheClockTicksFifteenTimesASecondAndWraps) {
    for (const auto& [time, sequence] : {std::pair(0.0, 0), {0.05, 0}, {0.07, 1}, {8.5, 127}, {8.55, 0}})
        EXPECT_EQ(RemoteInterpolator::CalculateSequence(time), sequence) << time;
    EXPECT_NEAR(RemoteInterpolator::MinimumSequenceInterval(0.02f), 0.0566667, 1e-6);
}

TEST_F(RemoteInterpolatorTest, TheCurveGoesThroughItsPointsAndOn) {
    const Vector3 a(0, 1, 0), b(1, 0, 0), c(2, 0, 1), d(4, 4, 4);
    EXPECT_EQ(Interpolate::CatmullRom(a, b, c, d, 0, 2), b);
    EXPECT_EQ(Interpolate::CatmullRom(a, b, c, d, 2, 2), c);
    const Vector3 beyond = Interpolate::CatmullRom({0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}, 3, 2);
    EXPECT_NEAR(beyond.x, 2.5f, 1e-5f);
}

TEST_F(RemoteInterpolatorTest, PlaysEvenlyAThirdOfASecondLateAcrossTheWrap) {
    Run(118, 12);
    // Late and out of order, from before and after the wrap.
    Send(124, {500, 0, 0});
    float former = X();
    for (int sample = 130; sample < 280; ++sample) {
        Send(sample, {static_cast<float>(sample), 0, 0});
        if (sample % 7 == 0)
            Send(sample - 3, {500, 0, 0});
        for (int frame = 0; frame < 4; ++frame) {
            Turn(Frame);
            ASSERT_NEAR(X() - former, 0.25f, 0.01f) << sample;
            former = X();
        }
        // The clock of the copy starts with the first physics step after the first sample.
        ASSERT_NEAR(X(), static_cast<float>(sample) + 1 - 5, 0.51f);
        ASSERT_NEAR(Copy.Velocity().x, 15, 1e-3f);
    }
}

TEST_F(RemoteInterpolatorTest, DoesNotHopWhenItsOwnerSendsTwiceInOneTick) {
    constexpr double step = 0.02;
    constexpr float way = 0.12f;
    float former = 0;
    for (int i = 0; i < 200; ++i) {
        // Owners send in every third step, which is a little more often than once a tick.
        if (i % 3 == 0)
            Send(RemoteInterpolator::CalculateSequence(Clock::RealTime()),
                {way * static_cast<float>(i), 0, 0});
        Turn(step);
        if (i > 30) {
            EXPECT_LT(X() - former, 2.5f * way) << i;
            EXPECT_NEAR(Copy.Velocity().x, 5.4f, 0.01f) << "The legs move evenly.";
        }
        former = X();
    }
}

TEST_F(RemoteInterpolatorTest, MovesAsEvenlyAsItsOwner) {
    constexpr double step = 0.02;
    constexpr float way = 0.12f;
    const SceneNode& owner = NewNode("Owner");
    const auto sent = Make<TransformComponent>();
    sent->AnythingChanged().Subscribe(
        [&](const Counted&) { Copy.SetTransform(sent->Sequence(), sent->Position(), Quaternion(), true); });
    TransformBroadcast broadcast;
    float former = 0;
    for (int i = 0; i < 300; ++i) {
        owner.Transform().SetPosition({way * static_cast<float>(i), 0, 0});
        if (i % 3 == 0)
            broadcast.Sample(
                *sent, *sent, owner.Transform(), RemoteInterpolator::CalculateSequence(Clock::RealTime()));
        Turn(step);
        if (i > 30)
            EXPECT_NEAR(X() - former, way, way / 3) << i;
        former = X();
    }
}

TEST_F(RemoteInterpolatorTest, TheFirstSampleAfterASilenceIsThePresentPlace) {
    const SceneNode& owner = NewNode("Owner");
    const auto sent = Make<TransformComponent>();
    TransformBroadcast broadcast;
    for (const float x : {10.0f, 12.0f}) {
        owner.Transform().SetPosition({x, 0, 0});
        for (int i = 0; i < 10; ++i) {
            Turn(0.06);
            broadcast.Sample(*sent, *sent, owner.Transform(), 0);
            EXPECT_EQ(sent->Position().x, x) << "The others would first glide, then hop.";
        }
    }
}

TEST_F(RemoteInterpolatorTest, TheLastPlaceOfItsOwnerIsSentAlsoIfAFrameTookLong) {
    const SceneNode& owner = NewNode("Owner");
    const auto sent = Make<TransformComponent>();
    TransformBroadcast broadcast;
    for (const double frame : {0.03, 0.07, 0.5, 0.07}) {
        owner.Transform().SetPosition({frame > 0.05 ? 10.4f : 10.0f, 0, 0});
        Turn(frame);
        broadcast.Sample(*sent, *sent, owner.Transform(), 0);
    }
    EXPECT_NEAR(sent->Position().x, 10.4f, 0.001f);
}

TEST_F(RemoteInterpolatorTest, AHeldCopyStopsAfterThirtyOneFrames) {
    Run(0, 10);
    // One more sample arrives than is played, and then none.
    Turn(Frame, 24);
    EXPECT_EQ(X(), 9);
    int holds = 0;
    while (!IsIdle() && holds < 100)
        ++holds;
    EXPECT_NEAR(holds, 27, 2);
    EXPECT_EQ(X(), 9);
    EXPECT_EQ(Copy.Velocity(), Vector3(0));
    // The next sample counts as the first, whatever its sequence.
    Send(3, {20, 0, 0});
    Turn(Frame, 3);
    EXPECT_EQ(X(), 20);
}

TEST_F(RemoteInterpolatorTest, APoseWithoutInterpolationCountsAtOnce) {
    Run(0, 10);
    Copy.SetTransform(90, {1, 2, 3}, FromEuler(0, 90, 0), false);
    EXPECT_EQ(Copy.Transform().Position(), Vector3(1, 2, 3));
    EXPECT_NEAR(Copy.Transform().Euler().y, 90, 1e-3f);
    EXPECT_TRUE(IsIdle());
    // Samples from before the call are forgotten.
    Run(0, 10);
    EXPECT_NEAR(X(), 5, 0.3f);
}

TEST_F(RemoteInterpolatorTest, AnOverfullBufferKeepsOnlyTheLatest) {
    for (int i = 0; i < 33; ++i)
        Send(i, {static_cast<float>(i), 0, 0});
    Turn(Frame, 2);
    EXPECT_EQ(X(), 29);
    // The one after it only shapes the curve.
    Turn(Frame, 60);
    EXPECT_EQ(X(), 32);
}

TEST_F(RemoteInterpolatorTest, ALongGapIsJumpedOver) {
    Run(0, 10);
    Send(50, {1000, 0, 0});
    Send(51, {1001, 0, 0});
    Send(52, {1002, 0, 0});
    for (int frame = 0; frame < 120; ++frame) {
        Turn(Frame);
        ASSERT_TRUE(X() < 10 || X() >= 1000) << X();
        ASSERT_LT(Copy.Velocity().x, 16) << "The jump is no speed.";
    }
    EXPECT_EQ(X(), 1002);
}

TEST_F(RemoteInterpolatorTest, StaysNearItsWayWhenPhysicsStepsAreLate) {
    const auto placeAt = [](int sample) {
        return FromEuler(0, static_cast<float>(sample) * 20, 0) * Axis::Forward * 3.0f;
    };
    for (int sample = 0; sample < 20; ++sample) {
        Send(sample, placeAt(sample));
        Turn(Frame, 4);
    }
    // Real time goes on without any steps.
    Clock::SetTimeScale(0);
    for (int frame = 0; frame < 20; ++frame) {
        Turn(0.1);
        ASSERT_LT(glm::length(Copy.Transform().Position()), 5);
    }
    Clock::SetTimeScale(1);
    Turn(Frame, 3);
    EXPECT_LT(Distance(Copy.Transform().Position(), placeAt(19)), 0.01f);
}

TEST_F(RemoteInterpolatorTest, TurnsTheShorterWayAcrossNorth) {
    for (int i = 0; i < 10; ++i) {
        Send(i, Vector3(0), WrapAngle(350 + 4 * static_cast<float>(i)));
        Turn(Frame, 4);
        if (i < 6)
            continue;
        EXPECT_NEAR(Copy.AngularVelocity(), 60, 0.1f);
        EXPECT_LT(std::abs(AngleDifference(0, Copy.Transform().Euler().y)), 30);
    }
}

TEST_F(RemoteInterpolatorTest, SitsStillAndGetsUpWhereItsSeatIs) {
    Run(0, 10);
    SceneNode& seat = NewNode("Seat");
    seat.Transform().SetPlacement({0, 0, 50}, FromEuler(0, 90, 0));
    Copy.AttachRemoteToSlot(seat.Transform(), {0, 1, 0});
    Run(10, 5);
    EXPECT_EQ(Copy.Transform().Position(), Vector3(0, 1, 50));

    // Long enough for the sequences to come round.
    Turn(Frame, 60 * 6);
    seat.Transform().SetPosition({0, 0, 60});
    Copy.RemoveRemoteFromSlot();
    EXPECT_FALSE(Copy.Node().Parent());
    Turn(Frame, 3);
    EXPECT_EQ(Copy.Transform().Position(), Vector3(0, 1, 60));
    // The next samples have lower sequence numbers than the last one.
    Run(5, 10);
    EXPECT_NEAR(X(), 10, 0.3f);
}

TEST_F(RemoteInterpolatorTest, ASampleAfterALongSilenceOnASeatCountsAsTheFirst) {
    Run(0, 30);
    SceneNode& seat = NewNode("Seat");
    Copy.AttachRemoteToSlot(seat.Transform(), {0, 1, 0});
    Turn(Frame, 60 * 6);
    Run(5, 2);
    Copy.RemoveRemoteFromSlot();
    Run(7, 10);
    // The two samples that came on the seat are played only after the player has left it.
    EXPECT_NEAR(X(), 12 - 2, 0.3f);
}

TEST_F(RemoteInterpolatorTest, ACopyThatLeavesAMovingCarDoesNotGoBackAlongItsWay) {
    Run(0, 10);
    SceneNode& seat = NewNode("Seat");
    Copy.AttachRemoteToSlot(seat.Transform(), {0, 0, 0});
    for (int i = 10; i < 35; ++i) {
        seat.Transform().SetPosition({i, 0, 0});
        Run(i, 1);
    }
    Copy.RemoveRemoteFromSlot();
    for (int i = 35; i < 45; ++i) {
        Send(i, {36, 0, 0});
        for (int frame = 0; frame < 4; ++frame) {
            Turn(Frame);
            EXPECT_GT(X(), 32);
        }
    }
    EXPECT_NEAR(X(), 36, 0.01f);
}

// The result does not depend on how long the copy was seated.
TEST_F(RemoteInterpolatorTest, WalksFromItsSeatToWhereItsOwnerStands) {
    SceneNode& seat = NewNode("Seat");
    for (const int framesSeated : {20, 40, 60, 200}) {
        const int begin = framesSeated;
        for (int i = 0; i < 10; ++i) {
            Send(begin + i, {0, 0, 0});
            Turn(Frame, 4);
        }
        Copy.AttachRemoteToSlot(seat.Transform(), {0, 0, 0});
        Send(begin + 10, {0, 0, 0});
        Turn(Frame, framesSeated);
        Copy.RemoveRemoteFromSlot();
        Turn(Frame, 3);
        const int up = begin + 10 + (framesSeated + 3) / 4;
        float former = 0;
        for (int i = 0; i < 6; ++i) {
            Send(up + i, {2, 0, 0});
            for (int frame = 0; frame < 4; ++frame) {
                Turn(Frame);
                EXPECT_GE(X(), former - 0.05f) << framesSeated;
                EXPECT_LT(X() - former, 0.2f) << framesSeated;
                former = X();
            }
        }
        EXPECT_NEAR(X(), 2, 0.01f) << framesSeated;
        Turn(Frame, 100);
        EXPECT_EQ(X(), 2) << framesSeated;
        Copy.SetTransform(0, {0, 0, 0}, {}, false);
    }
}

}

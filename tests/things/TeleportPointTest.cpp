#include "things/pads/TeleportPoint.h"

#include "engine/content/ContentStore.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/BoxCollider.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Transitions::TransitionService;
using Utils::ServiceLocator;
using WorldInteractions::TeleportPoint;

namespace {

// Two teleport pads, ten units apart, and a player who is placed on them.
class TeleportPointTest : public EngineTest {
protected:
    TeleportPointTest() {
        ServiceLocator::Add(Transitions);
        ServiceLocator::Add(Make<QLCore::AudioSystem::AudioService>());
        Near._destination = Far;
        Far._destination = Near;
        Motor.Node().SetTag("Player");
        Motor.Transform().SetPosition({-10, 0, 0});
        Turn(0.02, 2);
    }

    // The pad's trigger is two units in front of the point where players arrive.
    static TeleportPoint& AddPad(float x) {
        SceneNode& node = NewNode("Pad");
        node.Transform().SetPosition({x, 0, 0});
        auto& trigger = node.Add<BoxCollider>();
        trigger.SetTrigger(true);
        trigger.SetCenter({0, 0, 2});
        return node.Add<TeleportPoint>();
    }

    void StepOnNearPad() {
        Motor.Transform().SetPosition({0, 0, 2});
        Turn(0.02, 3);
    }

    float PlaceOfPlayer() const { return Motor.Transform().Position().x; }

    const Ref<TransitionService> Transitions = Make<TransitionService>();
    TeleportPoint& Near = AddPad(0);
    TeleportPoint& Far = AddPad(10);
    CharacterMotor& Motor = NewNode("Player").Add<CharacterMotor>();
};

}

TEST_F(TeleportPointTest, ThePlayerIsMovedWhileTheScreenIsCovered) {
    TaskSource<> fadeOut, fadeIn;
    int requests = 0;
    Transitions->OnTransitionRequested().Subscribe([&](const TaskSource<>& out, const TaskSource<>& in) {
        ++requests;
        fadeOut = out;
        fadeIn = in;
    });
    StepOnNearPad();
    EXPECT_FALSE(Motor.IsEnabled());
    EXPECT_EQ(PlaceOfPlayer(), 0);
    fadeOut.TrySetResult();
    EXPECT_EQ(PlaceOfPlayer(), 10);
    EXPECT_FALSE(Motor.IsEnabled());
    fadeIn.TrySetResult();
    EXPECT_TRUE(Motor.IsEnabled());
    Turn(0.02, 5);
    EXPECT_EQ(requests, 1) << "the other pad doesn't send the player back";
}

TEST_F(TeleportPointTest, WithoutACoverThePlayerIsMovedAtOnce) {
    StepOnNearPad();
    EXPECT_EQ(PlaceOfPlayer(), 10);
    EXPECT_TRUE(Motor.IsEnabled());
}

TEST_F(TeleportPointTest, ThePlayerCanWalkAgainIfTheCoverNeverComes) {
    Transitions->OnTransitionRequested().Subscribe([](const TaskSource<>&, const TaskSource<>&) {});
    StepOnNearPad();
    Turn();
    EXPECT_TRUE(Motor.IsEnabled());
    EXPECT_EQ(PlaceOfPlayer(), 0);
}

TEST_F(TeleportPointTest, ThePlayerMayBeGoneWhenTheScreenIsCovered) {
    TaskSource<> fadeOut;
    Transitions->OnTransitionRequested().Subscribe(
        [&](const TaskSource<>& out, const TaskSource<>&) { fadeOut = out; });
    StepOnNearPad();
    Destroy(Motor.Node());
    Turn();
    fadeOut.TrySetResult();
    Turn();
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(TeleportPointTest, WhoeverTakesASeatMeanwhileStaysOnIt) {
    TaskSource<> fadeOut;
    Transitions->OnTransitionRequested().Subscribe(
        [&](const TaskSource<>& out, const TaskSource<>&) { fadeOut = out; });
    StepOnNearPad();
    Motor.Node().SetParent(&NewNode("Seat"), OnReparent::KeepLocalPlace);
    fadeOut.TrySetResult();
    EXPECT_EQ(PlaceOfPlayer(), 0);
    EXPECT_FALSE(Motor.IsEnabled()) << "he can't walk before he gets up";
}

#include "foundation/scene/VXComponentSingleton.h"

#include "support/EngineTest.h"

#include <future>

using namespace Engine;

class Anthem : public VXComponentSingleton<Anthem> {};

class Beacon : public ThreadSafeVXComponentSingleton<Beacon> {};

class ComponentSingletonTest : public EngineTest {};

TEST_F(ComponentSingletonTest, TheFirstToWakeStaysAndSurvivesSceneChanges) {
    EXPECT_FALSE(Anthem::Instance());
    Anthem& first = NewNode("First").Add<Anthem>();
    SceneNode& second = NewNode("Second");
    second.Add<Anthem>();
    const Handle<SceneNode> observed(second);
    Turn();
    EXPECT_FALSE(observed);
    Part<Scenes>().UnloadAll();
    EXPECT_EQ(Anthem::Instance().Get(), &first);
    EXPECT_EQ(first.Tag(), "[Anthem] ");

    DestroyNow(first);
    EXPECT_FALSE(Anthem::Instance());
}

TEST_F(ComponentSingletonTest, AnInstanceThatHasNotWokenIsFoundAndKept) {
    class Early : public Component {
    public:
        void OnCreated() override { Found = Anthem::Instance(); }

        Handle<Anthem> Found;
    };

    Handle<Early> early;
    Part<Scenes>().LoadNow("Stage", [&](Scene& scene) {
        early = scene.Add("Early").Add<Early>();
        scene.Add("Anthem").Add<Anthem>();
    });
    EXPECT_TRUE(early->Found);
    EXPECT_EQ(early->Found, FindAny<Anthem>());
    EXPECT_EQ(early->Found, Anthem::Instance());
}

TEST_F(ComponentSingletonTest, OtherThreadsGetTheKnownInstanceButMayNotSearchForOne) {
    const auto ask = [] { return std::async(std::launch::async, [] { return Beacon::Instance(); }).get(); };
    Beacon& beacon = NewNode("Beacon").Add<Beacon>();
    EXPECT_EQ(ask().Get(), &beacon);
    DestroyNow(beacon.Node());
    EXPECT_THROW(ask(), InvalidOperationError);
    EXPECT_FALSE(Beacon::Instance());
}

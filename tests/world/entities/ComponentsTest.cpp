/*
 * Checks how a transform and a nameplate report changes to their listeners. The fixture subscribes
 * to one transform in its constructor and stores each event as a word, so a test can compare both
 * the events and their order. Messages go straight into the component through Execute, with no
 * dispatcher in between.
 */
#include "world/entities/components/NameplateComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities;
using namespace Components;
using testing::ElementsAre;
using testing::IsEmpty;

class ComponentsTest : public WorldTest {
protected:
    ComponentsTest() {
        Place->AnythingChanged().Subscribe([this](const Counted& source) {
            Changes.push_back(&source == Place.Get() ? "itself" : "changed");
        });
        Place->InitialState().Subscribe([this](const Counted&) { Changes.emplace_back("initial"); });
    }

    void ReceiveTransform(bool isInitial, const Vector3& position, float yaw) {
        Place->Execute(Messages::TransformMessage(isInitial, {EntityId("car"), position, yaw, 7}));
    }

    const Ref<TransformComponent> Place = Make<TransformComponent>();
    std::vector<std::string> Changes;
};

TEST_F(ComponentsTest, TheServerTurnsAnEntityAboutTheVerticalAxisOnly) {
    Place->Apply(*Entities, {.RotationEuler = Vector3(1, 2, 3)});
    ReceiveTransform(true, {4, 5, 6}, 90);
    // The yaw of the message replaces only y: (1, 2, 3) becomes (1, 90, 3).
    EXPECT_EQ(Place->RotationEuler(), Vector3(1, 90, 3));
    EXPECT_EQ(Place->Position(), Vector3(4, 5, 6));
    EXPECT_EQ(Place->Sequence(), 7);
    EXPECT_THAT(Changes, ElementsAre("changed", "initial"));
}

TEST_F(ComponentsTest, ALockedTransformChangesOnceWithTheLastUnlock) {
    TransformComponent::LockHandle outer = Place->Lock();
    {
        const TransformComponent::LockHandle inner = Place->Lock();
        ReceiveTransform(true, {1, 0, 0}, 10);
        ReceiveTransform(false, {2, 0, 0}, 20);
    }
    EXPECT_THAT(Changes, IsEmpty());
    EXPECT_EQ(Place->Position(), Vector3());
    // The inner lock is gone by now, yet nothing was reported, because the outer one still held.
    // Assigning an empty handle gives it up, and two messages end in one event with the values of
    // the second.
    outer = {};
    EXPECT_THAT(Changes, ElementsAre("itself"));
    EXPECT_EQ(Place->Position(), Vector3(2, 0, 0));
    EXPECT_EQ(Place->RotationEuler(), Vector3(0, 20, 0));
}

TEST_F(ComponentsTest, FailuresOfListenersDuringAReleaseAreLogged) {
    const auto fail = [](const auto&) { throw InvalidOperationError("too late"); };
    const auto nameplate = Make<NameplateComponent>();
    {
        // Both handles are released by their destructors at the end of this block, which is when
        // the listeners throw. An exception that left a destructor would end the program, so each
        // has to become a log entry instead, two in all.
        const auto hidden = nameplate->Hide();
        const auto locked = Place->Lock();
        nameplate->VisibilityChanged().Subscribe(fail);
        Place->AnythingChanged().Subscribe(fail);
    }
    EXPECT_TRUE(nameplate->IsVisible());
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 2u);
}

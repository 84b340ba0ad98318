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
            Heard.push_back(&source == Place.Get() ? "itself" : "changed");
        });
        Place->InitialState().Subscribe([this](const Counted&) { Heard.emplace_back("initial"); });
    }

    void Tell(bool isInitial, const Vector3& position, float yaw) {
        Place->Execute(Messages::TransformMessage(isInitial, {EntityId("car"), position, yaw, 7}));
    }

    const Ref<TransformComponent> Place = Make<TransformComponent>();
    std::vector<std::string> Heard;
};

TEST_F(ComponentsTest, TheServerTurnsAnEntityAboutTheVerticalAxisOnly) {
    Place->Apply(*Entities, {.RotationEuler = Vector3(1, 2, 3)});
    Tell(true, {4, 5, 6}, 90);
    EXPECT_EQ(Place->RotationEuler(), Vector3(1, 90, 3));
    EXPECT_EQ(Place->Position(), Vector3(4, 5, 6));
    EXPECT_EQ(Place->Sequence(), 7);
    EXPECT_THAT(Heard, ElementsAre("changed", "initial"));
}

TEST_F(ComponentsTest, ALockedPlaceChangesOnceWithTheLastUnlock) {
    TransformComponent::LockHandle outer = Place->Lock();
    {
        const TransformComponent::LockHandle inner = Place->Lock();
        Tell(true, {1, 0, 0}, 10);
        Tell(false, {2, 0, 0}, 20);
    }
    EXPECT_THAT(Heard, IsEmpty());
    EXPECT_EQ(Place->Position(), Vector3());
    outer = {};
    EXPECT_THAT(Heard, ElementsAre("itself"));
    EXPECT_EQ(Place->Position(), Vector3(2, 0, 0));
    EXPECT_EQ(Place->RotationEuler(), Vector3(0, 20, 0));
}

TEST_F(ComponentsTest, AListenerThatFailsWhenSomethingIsReleasedIsLogged) {
    const auto fail = [](const auto&) { throw InvalidOperationError("too late"); };
    const auto nameplate = Make<NameplateComponent>();
    {
        const auto hidden = nameplate->Hide();
        const auto locked = Place->Lock();
        nameplate->VisibilityChanged().Subscribe(fail);
        Place->AnythingChanged().Subscribe(fail);
    }
    EXPECT_TRUE(nameplate->IsVisible());
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 2u);
}

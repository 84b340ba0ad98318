#include "avatar/TestAvatar.h"
#include "engine/scene/Scene.h"
#include "localization/TestTexts.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ActivitySystem::InteractionProgressBar;
using Entities::Clickable::SerializedInteractionCommand;
using testing::ElementsAre;

namespace {

class Click final : public InputSystem::WorldClick::Data::IWorldClickInfo {
public:
    const Handle<Engine::Camera>& Camera() const override { return _camera; }

    const std::vector<InputSystem::WorldClick::Data::RayCastCollisionData>& Targets() const override {
        return _targets;
    }

private:
    Handle<Engine::Camera> _camera;
    std::vector<InputSystem::WorldClick::Data::RayCastCollisionData> _targets;
};

}

// A bar whose three animations take 0.2 s each.
class InteractionProgressBarTest : public EngineTest {
protected:
    InteractionProgressBarTest() {
        TestTexts::Use(R"(<s name="TimeAbbreviationSeconds">sn</s>)");
        SceneNode& root = NewNode("Bar");
        root.SetActive(false);
        Bar = root.Add<InteractionProgressBar>();
        const auto addAnimation = [&root](std::string name) {
            auto& animation = root.AddChild(std::move(name)).Add<ScaleTween>();
            animation._playsWhenEnabled = true;
            animation._duration = 0.2f;
            return Handle<Tween>(animation);
        };
        Bar->_showUpAnimation = addAnimation("Show");
        Bar->_completedAnimation = addAnimation("Completed");
        Bar->_hideAnimation = addAnimation("Hide");
        Bar->_hideAnimation->Completed().Subscribe([this] { Bar->Node().SetActive(false); });
        Bar->_progressionSlider = root.AddChild("Slider").Add<Slider>();
        Bar->_timeLabel = root.AddChild("Time").Add<UiText>();
        Bar->_closeCommand = Make<SerializedInteractionCommand>();
        root.SetActive(true);
    }

    bool IsVisible() const { return Bar->Node().IsActiveSelf(); }

    void Close() { Bar->Commands().front()->Perform(Click()); }

    Handle<InteractionProgressBar> Bar;
};

TEST_F(InteractionProgressBarTest, FillsCountsDownAndClosesOnlyAfterItWasFull) {
    EXPECT_FALSE(IsVisible());
    Bar->StartProgress(3);
    Turn(0.5);
    EXPECT_EQ(Bar->_timeLabel->Text(), "03sn");
    Turn(0.5, 3);
    EXPECT_NEAR(Bar->_progressionSlider->Value(), 2 / 3.0f, 0.17f);
    Turn(0.5, 4);
    EXPECT_EQ(Bar->_progressionSlider->Value(), 1);
    EXPECT_TRUE(Bar->_completedAnimation->Node().IsActiveSelf());
    Turn(0.5, 4);
    EXPECT_TRUE(IsVisible()) << "nobody has said that it may go";
    Bar->CloseProgress();
    Turn(0.1, 3);
    EXPECT_FALSE(IsVisible());

    // If the interaction has ended early, the bar still fills up, and closes half a second later.
    Bar->StartProgress(1);
    Bar->CloseProgress();
    Turn(0.1, 14);
    EXPECT_TRUE(IsVisible());
    EXPECT_FALSE(Bar->_hideAnimation->Node().IsActiveSelf());
    Turn(0.1, 10);
    EXPECT_FALSE(IsVisible());
}

TEST_F(InteractionProgressBarTest, AClosedProgressDoesNotCloseTheNextOne) {
    int closed = 0;
    Bar->OnClosePressed().Subscribe([&] { ++closed; });
    Bar->StartProgress(2);
    Turn(0.1, 5);
    Close();
    EXPECT_EQ(closed, 1);
    Turn(0.1);
    Bar->StartProgress(2);
    Turn(0.1, 10);
    EXPECT_TRUE(IsVisible());
    // Another progress may also start when the bar is about to close.
    Bar->CloseProgress();
    Turn(0.1, 14);
    Bar->StartProgress(2);
    Turn(0.1, 15);
    EXPECT_TRUE(IsVisible());
    EXPECT_LT(Bar->_progressionSlider->Value(), 1);
}

TEST_F(InteractionProgressBarTest, TheBarMayGoJustBeforeItCloses) {
    Bar->StartProgress(1);
    Bar->CloseProgress();
    Turn(0.1, 14);
    Destroy(Bar->Node());
    Turn(0.1, 10);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(InteractionProgressBarTest, ClosingTheBarCallsOnlyTheLatestCallback) {
    SceneNode& root = NewNode("Player");
    root.SetActive(false);
    BuildView(root);
    auto& view = root.Require<Avatar::CharacterView>();
    view._interactionProgressBar = Bar;
    root.SetActive(true);
    std::vector<std::string> closed;
    const auto start = [&](std::string name) {
        view.StartInteractionProgress(1, Callback<void()>([&closed, name] { closed.push_back(name); }));
    };
    start("first");
    Turn(0.1, 15);
    view.CloseProgressBar();
    Turn(0.1, 10);
    start("second");
    start("third");
    Turn(0.1);
    Close();
    Close();
    EXPECT_THAT(closed, ElementsAre("third"));
}

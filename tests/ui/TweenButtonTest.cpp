#include "support/UiTest.h"
#include "ui/buttons/ListOfToggles.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using Gameplay::UI::ListOfToggles;
using Gameplay::UI::TweenToggle;
using testing::ElementsAre;
using Tools::TweenButton;
using State = TweenButton::State;

class TweenButtonTest : public UiTest {
protected:
    TweenButtonTest() {
        Image.Rectangle().Place({0.5f, 0.5f}, {200, 100});
        Button.OnClick().Subscribe([this] { Clicks += 'c'; });
        Button.OnInvalidClick().Subscribe([this] { Clicks += 'x'; });
        for (const auto& [state, name] : EnumeratorsOf<State>()) {
            auto& tween = Image.Node().Add<FadeTween>();
            tween._duration = 1000;
            Button._stateAnimations.Set(state, tween);
        }
    }

    void Show() {
        Screen.Node().SetActive(true);
        Turn();
    }

    // The states whose animations play.
    std::vector<State> Shown() const {
        std::vector<State> shown;
        for (const auto& [state, tween] : Button._stateAnimations) {
            if (tween->IsPlaying())
                shown.push_back(state);
        }
        return shown;
    }

    Canvas& Screen = MakeHiddenCanvas();
    UiImage& Image = AddWidget<UiImage>(Screen, "Button");
    TweenButton& Button = Image.Node().Add<TweenButton>();
    std::string Clicks;
};

TEST_F(TweenButtonTest, PlaysTheAnimationsOfItsCurrentStates) {
    Show();
    EXPECT_THAT(Shown(), ElementsAre(State::Normal));
    Press(MiddleOf(Button));
    EXPECT_THAT(Shown(), ElementsAre(State::Normal, State::Pressed));
    Release();
    EXPECT_THAT(Shown(), ElementsAre(State::Normal));

    // When a button is selected while pressed, releasing it changes nothing more.
    Press(MiddleOf(Button));
    Button.SetSelected(true);
    EXPECT_FALSE(Button.IsPressed());
    Release();
    EXPECT_THAT(Shown(), ElementsAre(State::Selected));

    Button.SetInteractable(false);
    EXPECT_THAT(Shown(), ElementsAre(State::Disabled));
    Click(Button);
    EXPECT_TRUE(Button.Selected());
    Button.SetInteractable(true);
    EXPECT_THAT(Shown(), ElementsAre(State::Selected));
    Button.SetSelected(false);
    EXPECT_THAT(Shown(), ElementsAre(State::Normal));
    EXPECT_EQ(Clicks, "ccx");
}

TEST_F(TweenButtonTest, OnlyTheLeftButtonCounts) {
    Show();
    MoveTo(MiddleOf(Button));
    for (const char* button : {"<Mouse>/rightButton", "<Mouse>/middleButton"}) {
        Input().Write(button, 1);
        Turn();
        EXPECT_FALSE(Button.IsPressed());
        Input().Write(button, 0);
        Turn();
    }
    EXPECT_EQ(Clicks, "");
}

TEST_F(TweenButtonTest, StartsWithItsConfiguredState) {
    Button._interactable = false;
    Button._startSelected = true;
    Show();
    EXPECT_TRUE(Button.Selected());
    EXPECT_THAT(Shown(), ElementsAre(State::Disabled));
}

TEST_F(TweenButtonTest, CanvasGroupsCanDisableAButton) {
    auto& group = Screen.Node().Add<CanvasGroup>();
    Show();
    group.SetInteractable(false);
    EXPECT_FALSE(Button.IsInteractable());
    EXPECT_TRUE(Button.Interactable());
    auto& own = Image.Node().Add<CanvasGroup>();
    own.SetIgnoresParentGroups(true);
    EXPECT_TRUE(Button.IsInteractable());
    own.SetInteractable(false);
    EXPECT_FALSE(Button.IsInteractable());
    own.SetEnabled(false);
    EXPECT_TRUE(Button.IsInteractable()) << "A disabled group still hides the groups above it.";
}

TEST_F(TweenButtonTest, DeactivatingTheObjectResetsSelectionButNotInteractable) {
    Show();
    Button.SetSelected(true);
    Button.SetInteractable(false);
    Image.Node().SetActive(false);
    EXPECT_FALSE(Button.Selected());
    Image.Node().SetActive(true);
    EXPECT_THAT(Shown(), ElementsAre(State::Normal)) << "and nothing of its former states";
    EXPECT_FALSE(Button.Interactable());
    Click(Button);
    EXPECT_EQ(Clicks, "c");
}

TEST_F(TweenButtonTest, AToggleNotifiesItsListenersUnlessItIsSetSilently) {
    auto& toggle = Image.Node().Add<TweenToggle>();
    auto& list = Screen.Node().Add<ListOfToggles>();
    list._toggles = {toggle};
    std::string listEvents;
    list.OnToggleSelected().Subscribe(
        [&](int index, bool selected) { listEvents += std::to_string(index) + (selected ? "+" : "-"); });
    Show();
    std::string toggleEvents;
    toggle.ActionHolder().Subscribe([&](const bool& selected) { toggleEvents += selected ? "+" : "-"; });

    Click(Button);
    EXPECT_TRUE(toggle.Selected() && Button.Selected());
    toggle.SetToggle(false, true);
    toggle.SetToggle(true, true);
    EXPECT_TRUE(Button.Selected());
    toggle.ResetToggle();
    EXPECT_FALSE(Button.Selected());
    Click(Button);
    EXPECT_FALSE(toggle.Selected() || Button.Selected());
    EXPECT_EQ(listEvents, "0+0-");
    EXPECT_EQ(toggleEvents, "+-+-");
}

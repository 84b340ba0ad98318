#include "support/UiTest.h"
#include "ui/tabs/TabsController.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::UI::Tabs;
using Quenlow::Zimbary::Tools::TweenButton;
using testing::ElementsAre;

class TabsTest : public UiTest {
protected:
    TabsTest() {
        for (int i = 0; i < 3; ++i) {
            auto& image = AddWidget<UiImage>(Screen, "Tab");
            image.Rectangle().Place({0.2f + 0.2f * static_cast<float>(i), 0.5f}, {100, 50});
            Buttons.push_back(image.Node().Add<TweenButton>());
            Tabs._tabButtonList.push_back(image.Node().Add<TabButton>());
        }
        Tabs.OnTabChanged().Subscribe([this](int id) { SelectedTabs.push_back(id); });
    }

    void Show() {
        Screen.Node().SetActive(true);
        Turn();
    }

    std::string Selected() const {
        std::string selected;
        for (const auto& button : Buttons)
            selected += button->Selected() ? '+' : '-';
        return selected;
    }

    Canvas& Screen = MakeHiddenCanvas();
    TabsController& Tabs = Screen.Node().AddChild("Tabs").Add<TabsController>();
    std::vector<Handle<TweenButton>> Buttons;
    std::vector<int> SelectedTabs;
};

TEST_F(TabsTest, EachClickSelectsATabAndRaisesTheEvent) {
    Show();
    Click(*Buttons[2]);
    EXPECT_EQ(Selected(), "--+");
    Click(*Buttons[2]);
    EXPECT_EQ(Selected(), "--+");
    Click(*Buttons[0]);
    EXPECT_EQ(Selected(), "+--");
    Tabs._allowUnselectAllTabs = true;
    Click(*Buttons[0]);
    EXPECT_EQ(Selected(), "---");
    EXPECT_THAT(SelectedTabs, ElementsAre(2, 2, 0, 0));
}

TEST_F(TabsTest, TheLatestSelectionBeforeTheFirstFrameIsApplied) {
    Tabs.Init(1);
    Tabs.ChangeTabSelected(2);
    EXPECT_EQ(Selected(), "---");
    Show();
    EXPECT_EQ(Selected(), "--+");
    Tabs.Init(0);
    EXPECT_EQ(Selected(), "+--");
    Tabs.ChangeTabSelected(1);
    Tabs.ForceSetTab(1);
    EXPECT_EQ(Selected(), "-+-");
    Tabs.UnselectAll();
    EXPECT_EQ(Selected(), "---");
    EXPECT_THAT(SelectedTabs, ElementsAre(2, 1));
    EXPECT_THROW(Tabs.Init(7), KeyNotFoundError);
}

TEST_F(TabsTest, TheTabIsStillSelectedWhenTheRowIsShownAgain) {
    Show();
    Click(*Buttons[1]);
    Screen.Node().SetActive(false);
    Show();
    EXPECT_EQ(Selected(), "-+-");
    EXPECT_THAT(SelectedTabs, ElementsAre(1));
}

TEST_F(TabsTest, SwitchedOffTabsCannotBeChosen) {
    Show();
    Tabs.DisableAllTabs();
    Tabs.EnableTab(1);
    for (const auto& button : Buttons)
        Click(*button);
    EXPECT_THAT(SelectedTabs, ElementsAre(1));
}

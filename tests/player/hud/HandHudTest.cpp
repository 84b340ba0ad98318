#include "engine/scene/Scene.h"
#include "engine/ui/Widgets.h"
#include "player/hand/hud/HoldableStateListView.h"
#include "player/hand/hud/HotBarView.h"
#include "player/hand/screens/GestureScreenView.h"
#include "player/hand/screens/HoldablesScreen.h"
#include "player/HandTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::HotBar;
using Holdables::Screen::HoldablesScreen;
using Holdables::UI::HoldableStateItemView;
using Holdables::UI::HoldableStateListView;
using Quenlow::Zimbary::Tools::TweenButton;
using testing::ElementsAre;
using UI::Thumbnails::ThumbnailController;

namespace {

TweenButton& AddButton(SceneNode& parent, std::string name) {
    return parent.AddChild(std::move(name)).Add<TweenButton>();
}

ThumbnailController& AddThumbnail(SceneNode& parent) {
    auto& image = AddWidget<UiImage>(parent, "Picture");
    auto& thumbnail = image.Node().Add<ThumbnailController>();
    thumbnail._thumbnailImage = image;
    return thumbnail;
}

void Click(TweenButton& button) {
    PointerEvent event;
    button.OnPointerClick(event);
}

void BuildCell(SceneNode& root) {
    root.Ensure<Rectangle>().SetSizeDelta({100, 100});
    auto& cell = root.Add<FavoriteCellView>();
    cell._button = root.Add<TweenButton>();
    cell._favorite = AddButton(root, "Star");
    cell._thumbnail = AddThumbnail(root);
}

}

class HandHudTest : public HandTest {
protected:
    static HoldableStateListView& AddStates() {
        SceneNode& root = NewNode("States");
        root.SetActive(false);
        auto& list = root.Add<HoldableStateListView>();
        for (const char* name : {"1", "2", "3"}) {
            SceneNode& node = root.AddChild(name);
            auto& item = node.Add<HoldableStateItemView>();
            item._button = node.Add<TweenButton>();
            item._borderFill = AddWidget<UiImage>(node, "Border");
            item._thumbnail = AddThumbnail(node);
            list._items.emplace_back(item);
        }
        root.SetActive(true);
        return list;
    }

    // The numbers of the buttons that can be seen; the lit one in brackets.
    static std::string Shown(const HoldableStateListView& list) {
        std::string shown;
        for (const auto& item : list._items) {
            if (item->Node().IsActive())
                shown += item->_button->Selected() ? "[" + item->Node().Name() + "]" : item->Node().Name();
        }
        return shown;
    }

    HotBarView& AddBar(int count) {
        SceneNode& root = NewNode("Bar");
        root.SetActive(false);
        auto& bar = root.Add<HotBarView>();
        for (int i = 0; i < count; ++i) {
            SceneNode& node = root.AddChild(Format("{0}", i));
            auto& item = node.Add<HotBarItemView>();
            item._holdableButton = AddButton(node, "Thing");
            item._gestureButton = AddButton(node, "Gesture");
            item._favoriteAnimation = node.AddChild("New").Add<ScaleTween>();
            item._thumbnail = AddThumbnail(node);
            bar._items.emplace_back(item);
        }
        root.SetActive(true);
        Turn();
        return bar;
    }

    // Which buttons are there, as they are displayed: things, gestures and empty ones; the lit ones in
    // brackets.
    static std::string Shown(const HotBarView& bar) {
        std::string shown;
        for (const Handle<SceneNode>& node : bar.Node().Children()) {
            const auto item = node->Get<HotBarItemView>();
            const bool isThing = item->_holdableButton->Node().IsActive();
            const bool isGesture = item->_gestureButton->Node().IsActive();
            const std::string name = isThing ? "t" : isGesture ? "g" : "-";
            shown += item->_holdableButton->Selected() ? "[" + name + "]" : name;
        }
        return shown;
    }

    static std::string Shown(const AFavoritesScreen& screen) {
        std::string shown;
        for (const auto& cell : screen._scrollView->DataSource()) {
            shown += cell->IsFavorite ? "*" : " ";
            shown += cell->IsSelected ? "[" + cell->Item->Name() + "]" : cell->Item->Name();
        }
        return shown;
    }

    // Two tabs: one for everything, and one for nothing.
    template <class T>
    T& Open() {
        Canvas& canvas = MakeCanvas("Screen");
        SceneNode& root = AddRectangle(canvas.Node(), "Page").Node();
        root.SetActive(false);
        root.Require<Rectangle>().Fill();
        auto& screen = root.Add<T>();
        auto& area = root.AddChild("Area").Add<ScrollArea>();
        area.Rectangle().Fill();
        area.SetContent(AddRectangle(area.Node(), "Content"));
        screen._scrollView = area.Node().Add<FavoriteScrollView>();
        screen._scrollView->_scrollRect = area;
        screen._scrollView->_gridLayout = area.Content()->Node().Add<GridLayout>();
        screen._scrollView->_template = TemplateOf<FavoriteCellView>(BuildCell);
        screen._closeButton = AddButton(root, "Close");
        screen._categoryTitle = AddWidget<UiText>(root, "Title");
        screen._tabsController = root.Add<UI::Tabs::TabsController>();
        for (const char* name : {"All", "None"}) {
            screen._tabsController->_tabButtonList.emplace_back(
                AddButton(root, name).Node().Add<UI::Tabs::TabButton>());
            screen._filters.push_back(Make<TagSystem::TagFilter>());
        }
        screen._filters[1]->Logic = TagSystem::TagFiltersLogic::OR;
        if constexpr (std::is_same_v<T, HoldablesScreen>)
            screen._orderFilter = screen._filters[1];
        root.SetActive(true);
        screen.StartRoutine(screen.Show({}));
        Turn(0, 5);
        return screen;
    }
};

TEST_F(HandHudTest, KeysUseWhatTheLocalPlayerHolds) {
    LocalPlayerController& player = Enter();
    Take(player, *Drink);
    // A HUD that opens after the thing was taken.
    HoldableStateListView& states = AddStates();
    TurnUntil([&] { return Shown(states) == "[1]2"; });

    PressKey("<Keyboard>/r");
    TurnUntil([&] { return Shown(states) == "1[2]"; });
    EXPECT_FALSE(states._items[1]->_button->IsInteractable());
    // The drink is drunk after a second; the button rests for two.
    TurnUntil([&] { return Shown(states) == "[1]2"; }, Frame);
    PressKey("<Keyboard>/r");
    PressKey("<Keyboard>/f");
    Settle();
    EXPECT_EQ(Shown(states), "[1]2") << "one button rests, and the other one is hidden";
    EXPECT_GT(states._items[1]->_borderFill->FillAmount(), 0.4f);
    Turn(Frame, 130);
    EXPECT_EQ(states._items[1]->_borderFill->FillAmount(), 0);
    EXPECT_TRUE(states._items[1]->_button->IsInteractable());

    // A state without a button leads back to the first state.
    player.SetState(&Drink->States[2]);
    TurnUntil([&] { return Shown(states) == "12"; });
    TurnUntil([&] { return Shown(states) == "[1]2"; });

    player.DestroyHoldable(false);
    TurnUntil([&] { return Shown(states).empty(); });
    EXPECT_THAT(Logged(LogLevel::Error), testing::IsEmpty());
}

TEST_F(HandHudTest, AFirstStateWithoutAButtonIsNotRequestedRepeatedly) {
    Drink->States[0].ShouldShowInHUD = false;
    LocalPlayerController& player = Enter();
    HoldableStateListView& states = AddStates();
    Take(player, *Drink);
    TurnUntil([&] { return Shown(states) == "1"; });
    Settle();
    EXPECT_EQ(Shown(states), "1");
}

TEST_F(HandHudTest, TheHotBarShowsFavouritesAndWhatIsInUse) {
    Enter();
    HotBarView& bar = AddBar(3);
    HotBar->TryToFavoriteItem(Drink, HotBarActionType::HOLDABLE);
    HotBar->TryToFavoriteItem(Dance, HotBarActionType::GESTURE);
    EXPECT_EQ(Shown(bar), "tg-");
    Click(*bar._items[0]->_holdableButton);
    TurnUntil([&] { return Shown(bar) == "[t]g-"; });
    Click(*bar._items[1]->_gestureButton);
    TurnUntil([&] { return Shown(bar) == "[t][g]-"; });
    HotBar->TryToFavoriteItem(Torch, HotBarActionType::HOLDABLE);
    Click(*bar._items[2]->_holdableButton);
    TurnUntil([&] { return Shown(bar) == "t[g][t]"; });

    HotBar->Delete(*Drink);
    EXPECT_EQ(Shown(bar), "[g][t]-");
    HotBar->TryToFavoriteItem(Drink, HotBarActionType::HOLDABLE);
    EXPECT_EQ(Shown(bar), "[g][t]t");

    // A bar that comes back after another screen.
    Destroy(bar.Node());
    Turn();
    HotBarView& second = AddBar(3);
    TurnUntil([&] { return Shown(second) == "[g][t]t"; });
    // The player may sign out on a screen without a bar.
    Destroy(second.Node());
    Turn();
    Await(Controller->Disconnect());
    EXPECT_TRUE(HotBar->GetItems().empty());
}

TEST_F(HandHudTest, GesturesAndThingsArePickedFromScreens) {
    LocalPlayerController& player = Enter();
    HotBar->SetCapacity(1);
    auto& gestures = Open<Gestures::Screen::GestureScreenView>();
    EXPECT_EQ(Shown(gestures), " wave dance");
    const auto cellOf = [](const AFavoritesScreen& screen, int index) {
        return screen._scrollView->FindViewByData(screen._scrollView->DataSource()[index]);
    };
    Click(*cellOf(gestures, 1)->_button);
    TurnUntil([&] { return Shown(gestures) == " wave [dance]"; });
    // No double click, which would count as one click.
    Turn(0.4);
    Click(*cellOf(gestures, 1)->_button);
    TurnUntil([&] { return Shown(gestures) == " wave dance"; });
    Click(*cellOf(gestures, 1)->_favorite);
    EXPECT_EQ(Shown(gestures), " wave*dance") << "nothing moves under the finger";
    Click(*cellOf(gestures, 0)->_favorite);
    EXPECT_EQ(Toasts->ToastCount(), 1) << "the bar is full";
    gestures._tabsController->ChangeTabSelected(1);
    EXPECT_EQ(Shown(gestures), "");
    gestures._tabsController->ChangeTabSelected(0);
    EXPECT_EQ(Shown(gestures), "*dance wave");

    auto& things = Open<HoldablesScreen>();
    EXPECT_EQ(Shown(things), " drink") << "the torch can't be taken again";
    Click(*cellOf(things, 0)->_button);
    TurnUntil([&] { return Holds(player, *Drink); });
}

#include "engine/scene/Template.h"
#include "support/UiTest.h"
#include "ui/lists/FilterSwipeAtUiElementNoScroll.h"
#include "ui/lists/RecycleHorizontalListViewExampleController.h"
#include "ui/lists/RecycleVerticalListViewExampleController.h"

using namespace Engine;
using namespace Vostra::VXCore::Utils::UiUtils;
using MultipleNestedScrollHelper::FilterSwipeAtUiElement;
using MultipleNestedScrollHelper::FilterSwipeAtUiElementNoScroll;
using RecycleHorizontalListView::RecycleHorizontalListViewExampleController;
using RecycleVerticalListView::RecycleVerticalListViewExampleController;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

void BuildRow(SceneNode& root) {
    root.SetName("Row");
    root.Add<Rectangle>().SetPlace({0, 1}, {1, 1}, {}, {0, 45});
}

void BuildColumn(SceneNode& root) {
    root.SetName("Column");
    root.Add<Rectangle>().SetPlace({0, 0}, {0, 1}, {}, {45, 0});
}

// A row that scrolls sideways itself.
void BuildShelf(SceneNode& root) {
    root.Add<Rectangle>().SetPlace({0, 1}, {1, 1}, {}, {0, 90});
    auto& image = root.Add<UiImage>();
    auto& area = root.Add<ScrollArea>();
    area.SetVertical(false);
    Rectangle& content = AddRectangle(root, "Content");
    content.SetPivot({0, 0.5f});
    content.Place({0, 0.5f}, {2000, 90});
    area.SetContent(content);
    auto& filter = image.Node().Add<FilterSwipeAtUiElement>();
    filter._blockHorizontalSwipe = true;
}

class RecordingDelegate final : public Component, public IRecycleListViewDelegate {
public:
    int Length = 140;
    Handle<Rectangle> Template;
    std::vector<int> Filled;
    std::vector<int> Refreshed;
    std::vector<int> Removed;
    int Created = 0;
    // Called for each cell that is filled again.
    std::function<void()> Refreshing = [] {};

    int GetNumOfCells() override { return Length; }

    Handle<Rectangle> GetCellTemplate() override { return Template; }

    void OnBeforeRemoveCell(Rectangle&, int index) override { Removed.push_back(index); }

    void OnBeforeDestroyViewableCell(Rectangle&, int) override {}

    void OnListCreated() override { ++Created; }

    void PopulateEachCell(Rectangle&, int index, bool isRefresh) override {
        (isRefresh ? Refreshed : Filled).push_back(index);
        if (isRefresh)
            Refreshing();
    }

    float GetCellDistance() override { return 5; }
};

std::vector<int> Numbers(int first, int end) {
    std::vector<int> numbers;
    for (int i = first; i < end; ++i)
        numbers.push_back(i);
    return numbers;
}

// A list of 500 x 500 units.
template <class List>
class RecycleListTest : public UiTest {
protected:
    explicit RecycleListTest(BuildFunction cell) {
        Area.Rectangle().Place({0.5f, 0.5f}, {500, 500});
        Area.SetHorizontal(!IsVertical);
        Area.SetVertical(IsVertical);
        Area.SetContent(Content);
        Content.SetPivot({0, 1});
        View._contentRecTransform = Content;
        Source.Template = TemplateOf<Rectangle>(cell);
        View._component = Source;
    }

    void Show() {
        Screen.Node().SetActive(true);
        Turn(0, 3);
    }

    // Scrolls to this distance from the beginning.
    void Scroll(float way) {
        Content.SetAnchoredPosition(IsVertical ? Vector2(0, way) : Vector2(-way, 0));
        Turn();
    }

    std::vector<std::string> Shown() const {
        std::vector<std::string> shown;
        for (const Handle<SceneNode>& cell : Content.Node().Children()) {
            if (cell->IsActiveSelf())
                shown.push_back(cell->Name());
        }
        return shown;
    }

    static constexpr bool IsVertical = std::is_same_v<List, RecycleVerticalListView::RecycleVerticalListView>;

    Canvas& Screen = MakeHiddenCanvas();
    UiImage& Window = AddWidget<UiImage>(Screen, "List");
    ScrollArea& Area = Window.Node().Add<ScrollArea>();
    Rectangle& Content = AddRectangle(Window.Node(), "Content");
    List& View = Window.Node().Add<List>();
    RecordingDelegate& Source = Window.Node().Add<RecordingDelegate>();
};

class RecycleVerticalListViewTest : public RecycleListTest<RecycleVerticalListView::RecycleVerticalListView> {
protected:
    RecycleVerticalListViewTest()
        : RecycleListTest(BuildRow) {}
};

class RecycleHorizontalListViewTest
    : public RecycleListTest<RecycleHorizontalListView::RecycleHorizontalListView> {
protected:
    RecycleHorizontalListViewTest()
        : RecycleListTest(BuildColumn) {}
};

}

TEST_F(RecycleVerticalListViewTest, AFewRowsAreReusedForTheWholeList) {
    Show();
    EXPECT_EQ(Content.Height(), 140 * 50 - 5);
    EXPECT_EQ(Content.Node().ChildCount(), 11);
    EXPECT_EQ(Source.Filled, Numbers(0, 10));
    EXPECT_EQ(Source.Created, 1);
    const std::vector<Handle<SceneNode>> rows = Content.Node().Children();

    Scroll(10);
    EXPECT_THAT(Source.Refreshed, ElementsAre(10));
    Scroll(120);
    EXPECT_THAT(Source.Refreshed, ElementsAre(10, 11, 12));
    EXPECT_THAT(Source.Removed, ElementsAre(0, 1));
    const Handle<SceneNode> third = Content.Node().FindDescendant("Row[12]");
    const auto& rectangle = third->Require<Rectangle>();
    EXPECT_EQ(rectangle.OffsetMax(), Vector2(0, -600));
    EXPECT_EQ(rectangle.Size(), Vector2(500, 45));

    Source.Refreshed.clear();
    View.ScrollTo(0);
    Turn();
    EXPECT_EQ(Source.Refreshed, Numbers(129, 140)) << "No cell beyond the end is requested.";
    Source.Refreshed.clear();
    View.ScrollToNormalizedPosition(1);
    Turn();
    EXPECT_EQ(Source.Refreshed, Numbers(0, 11));
    EXPECT_EQ(View.GetScrollNormalizedPosition(), 1);
    EXPECT_EQ(Content.Node().Children(), rows);
    Source.Refreshed.clear();
    View.RefreshVisibleElements();
    EXPECT_EQ(Source.Refreshed, Numbers(0, 11));
}

TEST_F(RecycleVerticalListViewTest, AWindowThatGrowsGetsMoreRows) {
    Area.Rectangle().SetSizeDelta({500, 200});
    Show();
    Area.Rectangle().SetSizeDelta({500, 800});
    Turn();
    EXPECT_THAT(Shown(), Contains("Row[15]"));
    EXPECT_EQ(Content.Node().ChildCount(), 17);
    Area.Rectangle().SetSizeDelta({500, 200});
    Scroll(500);
    EXPECT_EQ(Content.Node().ChildCount(), 17) << "Rows are kept for later use.";
}

TEST_F(RecycleVerticalListViewTest, SubscribesToScrollingOnceHoweverOftenItIsBuilt) {
    Show();
    int finished = 0;
    for (int i = 0; i < 3; ++i) {
        View.UpdateList([&] { ++finished; });
        Turn(0, 3);
    }
    EXPECT_EQ(finished, 3);
    EXPECT_EQ(Content.Node().ChildCount(), 11);
    // A list that is subscribed twice would also handle the movement made in between.
    Source.Refreshing = [this] { Content.SetAnchoredPosition(Content.AnchoredPosition() + Vector2(0, 50)); };
    Scroll(10);
    EXPECT_THAT(Source.Refreshed, ElementsAre(10));
}

TEST_F(RecycleVerticalListViewTest, RemovesItsRowsWhenItIsDestroyed) {
    Show();
    Destroy(View);
    Turn();
    Scroll(1000);
    EXPECT_EQ(Content.Node().ChildCount(), 0);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(RecycleVerticalListViewTest, AListThatGrowsCanBeScrolledAgain) {
    View._alwaysScroll = false;
    Source.Length = 0;
    Show();
    EXPECT_EQ(Source.Created, 1);
    EXPECT_FALSE(Area.IsVertical());
    View.CenterInIndex(0);
    EXPECT_EQ(Content.AnchoredPosition(), Vector2(0));

    Source.Length = 20;
    View.UpdateList();
    Turn(0, 3);
    EXPECT_TRUE(Area.IsVertical());
    Scroll(300);
    Source.Length = 40;
    View.GoToNextPage();
    EXPECT_EQ(Content.AnchoredPosition(), Vector2(0, 300));
    EXPECT_EQ(Content.Height(), 40 * 50 - 5);
    Scroll(1000);
    EXPECT_THAT(Shown(), Contains("Row[30]"));
}

TEST_F(RecycleVerticalListViewTest, APullBeyondTheStartRefreshesOnce) {
    View._useRefresh = true;
    int refreshed = 0;
    View.RegisterRefreshListener([&] { ++refreshed; });
    Show();
    const Vector2 middle = MiddleOf(Window);
    for (int i = 1; i <= 2; ++i) {
        Drag(middle, middle - Vector2(0, 200));
        Turn(0.1, 30);
        EXPECT_EQ(refreshed, i);
    }
    Drag(middle, middle - Vector2(0, 40));
    Turn(0.1, 30);
    Drag(middle, middle + Vector2(0, 200));
    EXPECT_EQ(refreshed, 2);
}

TEST_F(RecycleVerticalListViewTest, LogsWhatIsMissing) {
    View._component = nullptr;
    Show();
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("VerticalListView must have a delegate to work!"));
    EXPECT_THAT(Logged(LogLevel::Warning), ElementsAre("No Cell Prefab set."));

    View._listViewDelegate = Source;
    Source.Template = TemplateOf<Rectangle>(BuildColumn);
    View.UpdateList();
    Turn(0, 3);
    EXPECT_THAT(Logged(LogLevel::Error), Contains("CellPrefab Anchors must be Stretch Top!"));

    Source.Length = -1;
    View.UpdateList([] { FAIL(); });
    Turn(0, 3);
    EXPECT_THAT(Logged(LogLevel::Error), Contains("List length can not be less than 0!"));
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST_F(RecycleHorizontalListViewTest, ColumnsWorkLikeRows) {
    View._useRefresh = true;
    int refreshed = 0;
    View.RegisterRefreshListener([&] { ++refreshed; });
    Show();
    Scroll(120);
    EXPECT_EQ(Source.Filled, Numbers(0, 13));
    EXPECT_THAT(Source.Removed, ElementsAre(0, 1));
    View.CenterInIndex(70);
    Turn();
    const Handle<SceneNode> column = Content.Node().FindDescendant("Column[70]");
    EXPECT_NEAR(MiddleOf(column->Require<Rectangle>()).x, MiddleOf(Window).x, 3);
    EXPECT_EQ(refreshed, 0);

    View.ScrollTo(0);
    Turn();
    Drag(MiddleOf(Window), MiddleOf(Window) + Vector2(200, 0));
    EXPECT_EQ(refreshed, 1);
}

TEST_F(RecycleVerticalListViewTest, ADragGoesToTheRowOrToTheListByItsDirection) {
    auto& controller = Window.Node().Add<RecycleVerticalListViewExampleController>();
    controller._cellTemplate = TemplateOf<Rectangle>(BuildShelf);
    View._component = controller;
    Show();
    auto& row = Content.Node().Child(2).Require<ScrollArea>();
    const Vector2 middle = MiddleOf(row);
    Drag(middle, middle + Vector2(-100, 0));
    EXPECT_LT(row.Content()->AnchoredPosition().x, -50);
    EXPECT_EQ(Content.AnchoredPosition().y, 0);

    const float before = row.Content()->AnchoredPosition().x;
    Drag(middle, middle + Vector2(-30, 100));
    EXPECT_EQ(row.Content()->AnchoredPosition().x, before);
    EXPECT_GT(Content.AnchoredPosition().y, 50);
    EXPECT_TRUE(row.IsHorizontal());

    // The row is deactivated while it is dragged.
    Press(MiddleOf(row));
    MoveTo(MiddleOf(row) + Vector2(0, 50));
    EXPECT_TRUE(Area.IsDragging());
    row.Node().SetActive(false);
    EXPECT_FALSE(Area.IsDragging());
    EXPECT_TRUE(row.IsHorizontal());
    Release();
}

TEST_F(RecycleHorizontalListViewTest, ASwipeReachesTheListOnlyIfItIsMostlyHorizontal) {
    auto& controller = Window.Node().Add<RecycleHorizontalListViewExampleController>();
    controller._cellTemplate = TemplateOf<Rectangle>(BuildColumn);
    View._component = controller;
    auto& button = AddWidget<UiImage>(Window, "Button");
    auto& filter = button.Node().Add<FilterSwipeAtUiElementNoScroll>();
    filter._blockVerticalSwipe = true;
    filter._scrollTarget = Area;
    Show();
    const Vector2 middle = MiddleOf(button);
    Drag(middle, middle + Vector2(-100, 100));
    EXPECT_EQ(Content.AnchoredPosition().x, 0);
    Drag(middle, middle + Vector2(-100, 40));
    EXPECT_LT(Content.AnchoredPosition().x, -50);
}

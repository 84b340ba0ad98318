#include "support/UiTest.h"
#include "ui/lists/DynamicScrollView.h"
#include "ui/lists/StaticScrollView.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::UI;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Song final : Counted {
    explicit Song(int number)
        : Number(number) {}

    int Number;
};

class SongCell final : public UiComponent, public IListingItem<Ref<Song>> {
public:
    int Shown = -1;

    void Init(const Ref<Song>& song) override { Shown = song->Number; }
};

void BuildSongCell(SceneNode& root) {
    root.Add<SongCell>();
}

class SongList final : public DynamicScrollView<SongCell, Ref<Song>> {};

class SongRow final : public StaticScrollView<SongCell, Ref<Song>> {
    Handle<SongCell> GetTemplate(const Ref<Song>&) override { return TemplateOf<SongCell>(BuildSongCell); }
};

std::vector<Ref<Song>> MakeSongs(int count) {
    std::vector<Ref<Song>> songs;
    for (int i = 0; i < count; ++i)
        songs.push_back(Make<Song>(i));
    return songs;
}

// A list of cells of 100 x 100 units, one below the other, in a window that shows three.
class ScrollViewsTest : public UiTest {
protected:
    ScrollViewsTest() {
        Window.Rectangle().Place({0.5f, 0.5f}, {100, 300});
        Content.SetPivot({0, 1});
        Content.Place({0, 1}, {100, 0});
        auto& grid = Content.Node().Add<GridLayout>();
        grid.SetColumns(1);
        Content.Node().Add<ContentFitter>();
        auto& area = Window.Node().Add<ScrollArea>();
        area.SetContent(Content);
        List._scrollRect = area;
        List._gridLayout = grid;
        List._template = TemplateOf<SongCell>(BuildSongCell);
        List._canOverrideItemRectTransform = true;
        List.OnCompleteListingGeneration().Subscribe([this](const auto&) { ++TimesGenerated; });
    }

    void Generate(std::vector<Ref<Song>> songs) {
        const int before = TimesGenerated;
        List.Generate(std::move(songs));
        TurnUntil([&] { return TimesGenerated > before; });
    }

    std::vector<int> Shown() const {
        std::vector<int> shown;
        for (const Handle<SongCell>& cell : List.Listing())
            shown.push_back(cell->Shown);
        return shown;
    }

    Canvas& Screen = MakeCanvas("Screen");
    UiImage& Window = AddWidget<UiImage>(Screen, "Window");
    Rectangle& Content = AddRectangle(Window.Node(), "Content");
    SongList& List = Window.Node().Add<SongList>();
    int TimesGenerated = 0;
};

}

TEST_F(ScrollViewsTest, SlotsAreMadeInBatchesAndOnlyVisibleOnesHaveACell) {
    List.Generate(MakeSongs(25));
    std::vector<int> slots;
    for (int frame = 0; frame < 6; ++frame) {
        slots.push_back(Content.Node().ChildCount());
        Turn();
    }
    EXPECT_THAT(slots, ElementsAre(10, 10, 20, 20, 25, 25));
    EXPECT_EQ(TimesGenerated, 1);
    EXPECT_EQ(Content.Height(), 2500);
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2)) << "The fourth only touches the window.";
    EXPECT_EQ(List.Listing()[1]->Rectangle().Size(), Vector2(100));

    List._itemBufferCount = {0, 1};
    Drag(MiddleOf(Window), MiddleOf(Window) + Vector2(0, 150));
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3, 4, 5));
}

TEST_F(ScrollViewsTest, CellsAreReused) {
    // The string is shared because cells are also removed when the engine ends, after this test.
    const auto events = std::make_shared<std::string>();
    List.OnCreateItem().Subscribe([events](const SongCell& cell, const Ref<Song>& song) {
        EXPECT_EQ(cell.Shown, song->Number);
        *events += fmt::format("+{}", song->Number);
    });
    List.OnRemoveItem().Subscribe(
        [events](const SongCell&, const Ref<Song>& song) { *events += fmt::format("-{}", song->Number); });
    Generate(MakeSongs(10));
    const Handle<SongCell> first = List.Listing()[0];
    Content.SetAnchoredPosition({0, 100});
    Turn();
    EXPECT_EQ(*events, "+0+1+2-0+3");
    EXPECT_EQ(first->Shown, 3);
}

TEST_F(ScrollViewsTest, ANewListReusesTheSlots) {
    Generate(MakeSongs(5));
    const std::vector<Handle<SceneNode>> slots = Content.Node().Children();
    Generate(MakeSongs(2));
    EXPECT_THAT(Content.Node().Children(), ElementsAre(slots[0], slots[1]));
    EXPECT_THAT(Shown(), ElementsAre(0, 1));
    Generate({});
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST_F(ScrollViewsTest, AListIsNeverEmptyWhileItsItemsChange) {
    Generate(MakeSongs(2));
    List.Generate(MakeSongs(3));
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2));
    Turn();
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2));
}

TEST_F(ScrollViewsTest, AListGeneratedWhileInactiveIsFilledWhenItIsActivated) {
    Generate(MakeSongs(3));
    Screen.Node().SetActive(false);
    const std::vector<Ref<Song>> songs = MakeSongs(6);
    List.Generate({songs[3], songs[4], songs[5]});
    Screen.Node().SetActive(true);
    TurnUntil([&] { return TimesGenerated == 2; });
    EXPECT_THAT(Shown(), ElementsAre(3, 4, 5)) << "There were as many before.";

    List.Generate(songs);
    Window.Node().SetActive(false);
    Turn();
    EXPECT_EQ(TimesGenerated, 2);
    Window.Node().SetActive(true);
    TurnUntil([&] { return TimesGenerated == 3; });
    Content.SetAnchoredPosition({0, 300});
    Turn();
    EXPECT_THAT(Shown(), ElementsAre(3, 4, 5));
}

TEST_F(ScrollViewsTest, AWindowThatGrowsWhileItIsHiddenGetsMoreCells) {
    Generate(MakeSongs(10));
    Window.Node().SetActive(false);
    Window.Rectangle().Place({0.5f, 0.5f}, {100, 500});
    Window.Node().SetActive(true);
    Turn();
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3, 4));
}

TEST_F(ScrollViewsTest, TheListCanBeGeneratedAgainWhileItIsFilled) {
    const std::vector<Ref<Song>> songs = MakeSongs(6);
    List.OnCreateItem().Subscribe([&](const SongCell& cell, const Ref<Song>&) {
        if (cell.Shown == 1)
            List.Generate({songs[3], songs[4]});
    });
    Generate(songs);
    Turn(0, 3);
    EXPECT_THAT(Shown(), ElementsAre(3, 4));
    EXPECT_EQ(TimesGenerated, 1);

    List.OnRemoveItem().Subscribe([&](const SongCell& cell, const Ref<Song>&) {
        if (cell.Shown == 3)
            List.Generate({});
    });
    Generate({songs[5]});
    EXPECT_THAT(Shown(), ElementsAre(5));
}

TEST_F(ScrollViewsTest, OtherSubscribersStillGetScrollEvents) {
    int scrollEvents = 0;
    List._scrollRect->Scrolled().Subscribe([&](const Vector2&) { ++scrollEvents; });
    Generate(MakeSongs(9));
    Turn();
    scrollEvents = 0;
    Content.SetAnchoredPosition({0, 50});
    Turn();
    EXPECT_EQ(scrollEvents, 1);
}

TEST_F(ScrollViewsTest, ScrollsToItems) {
    const std::vector<Ref<Song>> songs = MakeSongs(30);
    List.Generate(songs);
    List.ScrollToEnd();
    TurnUntil([&] { return TimesGenerated == 1; });
    Turn();
    EXPECT_THAT(Shown(), ElementsAre(27, 28, 29));
    List.ScrollTo(Make<Song>(3));
    EXPECT_THAT(Shown(), ElementsAre(27, 28, 29));
    for (const int number : {0, 7, 14, 22, 29}) {
        List.ScrollTo(songs[static_cast<std::size_t>(number)]);
        EXPECT_TRUE(List.FindViewByData(songs[static_cast<std::size_t>(number)])) << number;
    }

    Screen.Node().SetActive(false);
    List.Generate(songs);
    List.ScrollToBeginning();
    Screen.Node().SetActive(true);
    TurnUntil([&] { return TimesGenerated == 2; });
    Turn();
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2));
}

TEST_F(ScrollViewsTest, RefreshesTheVisibleCells) {
    const std::vector<Ref<Song>> songs = MakeSongs(6);
    Generate(songs);
    for (const Ref<Song>& song : songs)
        song->Number += 10;
    List.Refresh([](const Ref<Song>& song) { return song->Number == 10; });
    List.Refresh(songs[1]);
    List.Refresh(songs[5]);
    EXPECT_THAT(Shown(), ElementsAre(10, 11, 2));
    List.RefreshAll();
    EXPECT_THAT(Shown(), ElementsAre(10, 11, 12));
}

TEST_F(ScrollViewsTest, TheListMayBeDestroyedWhileItIsFilled) {
    List.Generate(MakeSongs(25));
    Turn(0, 3);
    Destroy(Window.Node());
    Turn(0, 3);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(ScrollViewsTest, AStaticListMakesAllItsCellsAtOnce) {
    auto& layout = AddWidget<HorizontalLayout>(Screen, "Row");
    auto& row = layout.Node().Add<SongRow>();
    row._layout = layout;
    const auto shown = [&] {
        std::vector<int> numbers;
        for (const Handle<SongCell>& cell : layout.Node().GetAllInChildren<SongCell>(Inactive::Included))
            numbers.push_back(cell->Shown);
        return numbers;
    };
    row.Generate(MakeSongs(20));
    row.Generate(MakeSongs(2));
    Turn();
    EXPECT_THAT(shown(), ElementsAre(0, 1));
    layout.Node().SetActive(false);
    row.Generate(MakeSongs(3));
    layout.Node().SetActive(true);
    Turn();
    EXPECT_THAT(shown(), IsEmpty());
}

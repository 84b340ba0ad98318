/*
 * Measures two kinds of scrolling lists. The recycling list runs with 100 and with 100000 rows,
 * and the two times are compared. The grid scrolls inside one row and may allocate no more than
 * the same window does when it is merely redrawn. Window holds the runtime and the scroll area for
 * both, and its Scroll moves the content and turns one frame per iteration. A list has to be
 * filled and settled before Scroll starts.
 */
#include "Allocations.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"
#include "Limit.h"
#include "ui/lists/DynamicScrollView.h"
#include "ui/lists/RecycleVerticalListView.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::UI;
using namespace Vostra::VXCore::Utils::UiUtils;

namespace {

// Scrolling a list must cost the same whatever its length, since only the visible rows exist.
const Limit LengthIsFree("ScrollLongList", 1.25, "ScrollShortList");

constexpr float RowHeight = 50;

void BuildRow(SceneNode& root) {
    root.Add<Rectangle>().SetPlace({0, 1}, {1, 1}, {}, {0, RowHeight});
    root.Add<UiImage>();
}

class Rows final : public Component, public IRecycleListViewDelegate {
public:
    int Length = 0;

    int GetNumOfCells() override { return Length; }

    Handle<Rectangle> GetCellTemplate() override { return TemplateOf<Rectangle>(BuildRow); }

    void OnBeforeRemoveCell(Rectangle&, int) override {}

    void OnBeforeDestroyViewableCell(Rectangle&, int) override {}

    void OnListCreated() override {}

    void PopulateEachCell(Rectangle& cell, int index, bool) override {
        cell.Get<UiImage>()->SetAlpha(index % 2 == 0 ? 1.0f : 0.5f);
    }

    float GetCellDistance() override { return 0; }
};

// The members are built in this order: the runtime has to exist before the canvas, and the area
// before its content. The runtime is also destroyed last.
struct Window {
    Runtime Game;
    ScrollArea& Area = AddWidget<ScrollArea>(MakeCanvas("Screen"), "Area");
    Rectangle& Content = AddRectangle(Area.Node(), "Content");

    Window() {
        Area.Rectangle().Place({0.5f, 0.5f}, {600, 800});
        Area.SetContent(Content);
        Content.SetPivot({0, 1});
        Content.Place({0, 1}, {600, 0});
    }

    // The number of allocations in a frame that redraws the window without scrolling it.
    long AllocationsOfAFrame() {
        constexpr int Frames = 100;
        const long before = AllocationsSoFar();
        for (int i = 1; i <= Frames; ++i) {
            // Moves the whole area, so it is redrawn while the content keeps its place inside it.
            Area.Rectangle().SetAnchoredPosition({0, static_cast<float>(i)});
            Game.Turn();
        }
        // The division rounds down: 250 allocations in 100 frames give 2.
        return (AllocationsSoFar() - before) / Frames;
    }

    // Scrolls back and forth between 0 and `end`, by `step` in each frame.
    void Scroll(benchmark::State& state, float step, float end) {
        float way = 0;
        for (auto _ : state) {
            way += step;
            // The step turns round after way has passed an end, and the clamp hides the overshoot.
            // With step 1 and end 50, way goes 50, 51, 50, 49, so the content stands at 50 for
            // three frames. The end must not be below 0.
            if (way < 0 || way > end)
                step = -step;
            Content.SetAnchoredPosition({0, std::clamp(way, 0.0f, end)});
            Game.Turn();
        }
    }
};

void ScrollList(benchmark::State& state, int length) {
    Window window;
    auto& rows = window.Area.Node().Add<Rows>();
    rows.Length = length;
    SceneNode& node = window.Area.Node();
    // The node is off while the list gets its fields, so that it doesn't start before they are
    // set.
    node.SetActive(false);
    auto& list = node.Add<RecycleVerticalListView::RecycleVerticalListView>();
    list._contentRecTransform = window.Content;
    list._component = rows;
    node.SetActive(true);
    for (int i = 0; i < 4; ++i)
        window.Game.Turn();
    // Stops 20 rows before the end, more than the 16 that fit in 800 units. This makes 4000 for
    // 100 rows and 4999000 for 100000, which a float still holds exactly. The length must be at
    // least 20.
    window.Scroll(state, RowHeight, RowHeight * static_cast<float>(length - 20));
}

void ScrollShortList(benchmark::State& state) {
    ScrollList(state, 100);
}

void ScrollLongList(benchmark::State& state) {
    ScrollList(state, 100000);
}

class Cell final : public UiComponent, public IListingItem<int> {
public:
    void Init(const int&) override {}
};

void BuildCell(SceneNode& root) {
    root.Add<Cell>();
    root.Add<UiImage>();
}

class Grid final : public DynamicScrollView<Cell, int> {};

// Scrolls within one row, so that no cell is created or removed.
void ScrollGridWithinARow(benchmark::State& state) {
    Window window;
    auto& layout = window.Content.Node().Add<GridLayout>();
    layout.SetColumns(6);
    window.Content.Node().Add<ContentFitter>();
    auto& grid = window.Area.Node().Add<Grid>();
    grid._scrollRect = window.Area;
    grid._gridLayout = layout;
    grid._template = TemplateOf<Cell>(BuildCell);
    grid._itemBufferCount = {0, 0.5f};
    bool isFilled = false;
    // Subscribed before Generate, so that the event can't be missed.
    grid.OnCompleteListingGeneration().Subscribe([&](const auto&) { isFilled = true; });
    grid.Generate(std::vector<int>(300));
    while (!isFilled)
        window.Game.Turn();
    window.Content.SetAnchoredPosition({0, 1});
    window.Game.Turn();
    // The argument is evaluated before the limit takes its starting count, so the measuring frames
    // don't count against it.
    const AllocationLimit limit(state, window.AllocationsOfAFrame());
    window.Scroll(state, 1, 50);
}

BENCHMARK(ScrollShortList);
BENCHMARK(ScrollLongList);
BENCHMARK(ScrollGridWithinARow);

}

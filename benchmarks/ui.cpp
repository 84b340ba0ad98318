#include "engine/core/Runtime.h"
#include "engine/ui/Widgets.h"
#include "Limit.h"

using namespace Engine;

namespace {

constexpr int Few = 10;
constexpr int Many = 1000;

// Widgets that do not change must cost nothing, however many there are.
const Limit IdleWidgetsAreFree("IdleWidgets", 1.5, "FewIdleWidgets");

// A new line in a log that is a hundred times as long may take three times as long.
const Limit AppendingIsCheap("LineInLongLog", 3, "LineInShortLog");

struct Page {
    Runtime Game;
    Rectangle& Grid = AddRectangle(MakeCanvas("Screen").Node(), "Grid");

    explicit Page(int widgets) {
        Grid.Fill();
        Grid.Node().Add<GridLayout>().SetCellSize({60, 30});
        for (int i = 0; i < widgets; ++i)
            MakeButton(Grid.Node(), "Button", "Text");
        Game.Turn();
        Game.Turn();
    }
};

void RunIdle(benchmark::State& state, int widgets) {
    Page page(widgets);
    for (auto _ : state)
        page.Game.Turn();
}

void FewIdleWidgets(benchmark::State& state) {
    RunIdle(state, Few);
}

void IdleWidgets(benchmark::State& state) {
    RunIdle(state, Many);
}

// For comparison: one widget of the thousand changes in each frame.
void OneChangingWidget(benchmark::State& state) {
    Page page(Many);
    auto& image = page.Grid.Node().Child(0).Require<UiImage>();
    float alpha = 0;
    for (auto _ : state) {
        image.SetAlpha(alpha = alpha < 1 ? alpha + 0.001f : 0);
        page.Game.Turn();
    }
}

void ChangingLayout(benchmark::State& state) {
    Page page(Many);
    float width = 0;
    for (auto _ : state) {
        page.Grid.Get<GridLayout>()->SetSpacing(width = width < 4 ? width + 1 : 0);
        page.Game.Turn();
    }
}

// Appends a line to a log that is seen through a scroll area.
void RunLog(benchmark::State& state, int lines) {
    Runtime game;
    Canvas& screen = MakeCanvas("Screen");
    ScrollArea& area = MakeScrollArea(screen.Node(), "Log");
    area.Rectangle().SetSizeDelta({560, 420});
    UiText& log = MakeText(area.Content()->Node(), "Lines", "");
    log.SetAlignment(Alignment::UpperLeft);
    log.SetHasTags(true);
    std::string before;
    for (int i = 0; i < lines; ++i)
        before +=
            fmt::format("<b><color=#D66A4A>Robin:</color></b> This is what I have to say, number {}.\n", i);
    const std::string after = before + "<b><color=#609A6A>Kim:</color></b> And this is all that I have.\n";
    const auto show = [&](const std::string& text) {
        log.SetText(text);
        game.Turn();
        area.SetVerticalPosition(0);
        game.Turn();
        benchmark::DoNotOptimize(screen.Picture());
    };
    for (auto _ : state) {
        state.PauseTiming();
        show(before);
        state.ResumeTiming();
        show(after);
    }
}

void LineInShortLog(benchmark::State& state) {
    RunLog(state, 20);
}

void LineInLongLog(benchmark::State& state) {
    RunLog(state, 2000);
}

BENCHMARK(LineInShortLog)->Iterations(50);
BENCHMARK(LineInLongLog)->Iterations(50);
BENCHMARK(FewIdleWidgets);
BENCHMARK(IdleWidgets);
BENCHMARK(OneChangingWidget);
BENCHMARK(ChangingLayout);

}

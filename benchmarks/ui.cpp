#include "engine/core/Runtime.h"
#include "engine/ui/Widgets.h"
#include "Limit.h"

using namespace Engine;

namespace {

constexpr int Few = 10;
constexpr int Many = 1000;

// Widgets that rest cost nothing, however many there are.
const Limit RestIsFree("IdleWidgets", 1.5, "FewIdleWidgets");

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

BENCHMARK(FewIdleWidgets);
BENCHMARK(IdleWidgets);
BENCHMARK(OneChangingWidget);
BENCHMARK(ChangingLayout);

}

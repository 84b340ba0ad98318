#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "Limit.h"

using namespace Engine;

namespace {

// The objects that a scene holds must not slow down the creation and destruction of others.
const Limit CopyingAmongMany("CopyingATemplate/20000", 1.5, "CopyingATemplate/100");
// Unloading four times as many objects may take six times as long, since they no longer fit into the
// processor's cache.
const Limit UnloadingMany("UnloadingAScene/20000", 6, "UnloadingAScene/5000");

class Thing : public Component {};

void BuildThing(SceneNode& root) {
    root.Add<Thing>();
    root.AddChild("part").Add<Thing>();
}

void Fill(std::int64_t count) {
    for (std::int64_t i = 0; i < count; ++i)
        NewNode("thing").Add<Thing>();
}

void CopyingATemplate(benchmark::State& state) {
    Runtime game;
    Fill(state.range(0));
    game.Turn();
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i)
            DestroyNow(Copy(TemplateOf(BuildThing)));
        game.Turn();
    }
}

void UnloadingAScene(benchmark::State& state) {
    Runtime game;
    for (auto _ : state) {
        state.PauseTiming();
        Fill(state.range(0));
        game.Turn();
        state.ResumeTiming();
        Part<Scenes>().UnloadAll();
        game.Turn();
    }
}

BENCHMARK(CopyingATemplate)->Arg(100)->Arg(20000);
BENCHMARK(UnloadingAScene)->Arg(5000)->Arg(20000);

}

#include "physics/Physics.h"
#include "Allocations.h"
#include "engine/scene/Scene.h"
#include "Limit.h"
#include "physics/BoxCollider.h"

using namespace Engine;

namespace {

// What is far away costs next to nothing.
const Limit RaysInALargeTown("RayAmongTenThousand", 2, "RayAmongHundred");

// Crates on a square field, always as dense, with room to walk between them.
void FillField(int count) {
    const int side = static_cast<int>(std::sqrt(count));
    for (int i = 0; i < count; ++i) {
        SceneNode& node = NewNode("crate");
        node.Transform().SetPosition(Vector3(i % side - side / 2, 0, i / side - side / 2) * 3.0f);
        node.Add<BoxCollider>();
    }
}

void Ray(benchmark::State& state, int count) {
    Runtime game;
    FillField(count);
    game.Turn(0.1);
    const AllocationLimit none(state, 0);
    float angle = 0;
    for (auto _ : state) {
        angle += 10;
        const Vector3 direction = FromEuler(0, angle, 0) * Axis::Forward;
        benchmark::DoNotOptimize(Physics::Raycast({{-1.5f, 0.2f, -1.5f}, direction}, 12));
    }
}

void RayAmongHundred(benchmark::State& state) {
    Ray(state, 100);
}

void RayAmongTenThousand(benchmark::State& state) {
    Ray(state, 10000);
}

BENCHMARK(RayAmongHundred);
BENCHMARK(RayAmongTenThousand);

}

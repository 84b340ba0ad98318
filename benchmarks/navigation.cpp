#include "engine/scene/Scene.h"
#include "Limit.h"
#include "navigation/NavigationAgent.h"
#include "navigation/NavigationMesh.h"
#include "physics/BoxCollider.h"

using namespace Engine;

namespace {

const Limit AgentsScale("FortyChase", 8, "TenChase");

constexpr float FrameLength = 1.0f / 60;

void Chase(benchmark::State& state, int count) {
    Runtime game;
    const auto block = [](const Vector3& position, const Vector3& size) {
        SceneNode& node = NewNode("block");
        node.Transform().SetPosition(position);
        node.Add<BoxCollider>().SetSize(size);
    };
    block({0, -0.5f, 0}, {60, 1, 60});
    for (int i = 0; i < 36; ++i)
        block({static_cast<float>(i % 6) * 9 - 22, 1, static_cast<float>(i / 6) * 9 - 22}, {2, 2, 2});
    NewNode("area").Add<NavigationMesh>();
    std::vector<NavigationAgent*> agents;
    for (int i = 0; i < count; ++i) {
        SceneNode& node = NewNode("agent");
        node.Transform().SetPosition(
            {static_cast<float>(i % 8) * 3 - 12, 0, static_cast<float>(i / 8) * 3 - 8});
        agents.push_back(&node.Add<NavigationAgent>());
    }
    game.Turn(FrameLength);
    float angle = 0;
    for (auto _ : state) {
        // The target runs in a circle, so the agents get a new destination in each frame.
        angle += 0.3f;
        const Vector3 target = FromEuler(0, angle, 0) * Vector3(18, 0, 0);
        for (NavigationAgent* const agent : agents)
            agent->SetDestination(target);
        game.Turn(FrameLength);
    }
}

void TenChase(benchmark::State& state) {
    Chase(state, 10);
}

void FortyChase(benchmark::State& state) {
    Chase(state, 40);
}

BENCHMARK(TenChase);
BENCHMARK(FortyChase);

}

#include "physics/Physics.h"
#include "Allocations.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "Limit.h"
#include "physics/BoxCollider.h"
#include "physics/CharacterMotor.h"

using namespace Engine;

namespace {

// Colliders that are far away must hardly slow down rays and walking.
const Limit RaysInALargeTown("RayAmongTenThousand", 2, "RayAmongHundred");
const Limit WalksInALargeTown("WalkAmongTenThousand", 2, "WalkAmongHundred");

// Fills a square field with crates, always at the same distance, with room to walk between them.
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

// Runs up and down on the ground between two rows of crates, close enough to touch them.
class Runner final : public Component, public IMotorController {
public:
    void OnCreated() override { Get<CharacterMotor>()->SetController(Handle<IMotorController>(this)); }

    void UpdateVelocity(Vector3& velocity, float) override {
        const float z = Transform().Position().z;
        if (std::abs(z) > 10)
            _speed = std::copysign(_speed, -z);
        velocity = {1, 0, _speed};
    }

private:
    float _speed = 5;
};

void Walk(benchmark::State& state, int count) {
    Runtime game;
    FillField(count);
    SceneNode& ground = NewNode("ground");
    ground.Transform().SetPosition({0, -1, 0});
    ground.Add<BoxCollider>().SetSize({1000, 1, 1000});
    SceneNode& walker = NewNode("walker");
    walker.Transform().SetPosition({1.5f, -0.5f, 0});
    walker.Add<CapsuleCollider>().SetCenter({0, 1, 0});
    walker.Add<CharacterMotor>();
    walker.Add<Runner>();
    game.Turn(0.1);
    for (auto _ : state)
        game.Turn(Clock::StepLength());
}

void WalkAmongHundred(benchmark::State& state) {
    Walk(state, 100);
}

void WalkAmongTenThousand(benchmark::State& state) {
    Walk(state, 10000);
}

BENCHMARK(RayAmongHundred);
BENCHMARK(RayAmongTenThousand);
BENCHMARK(WalkAmongHundred);
BENCHMARK(WalkAmongTenThousand);

}

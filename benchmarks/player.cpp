#include "engine/scene/Scene.h"
#include "Limit.h"
#include "player/movement/Interpolate.h"
#include "player/movement/RemoteInterpolator.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::MovementController::RemoteInterpolator;
using Quenlow::Zimbary::Gameplay::MovementController::Tools::Interpolate;

namespace {

constexpr int Count = 1000;
constexpr double Frame = 1 / 60.0;

const Limit InterpolationOverhead("Interpolators", 3, "BareCurves");

// The position of an object that moves in a circle of its own.
Vector3 PlaceAt(int object, int tick) {
    return Vector3(static_cast<float>(object), 0, 0) +
           FromEuler(0, static_cast<float>(tick), 0) * Axis::Forward;
}

Quaternion RotationAt(int tick) {
    return FromEuler(0, static_cast<float>(tick), 0);
}

// Runs frames that do nothing but interpolate.
void Interpolators(benchmark::State& state) {
    constexpr int Between = 8; // ticks from one sample to the next, so that a full buffer lasts for long
    constexpr int Samples = 31;
    Runtime game;
    std::vector<RemoteInterpolator*> copies;
    for (int i = 0; i < Count; ++i)
        copies.push_back(&NewNode("copy").Add<RemoteInterpolator>());
    int left = 0;
    for (auto _ : state) {
        if (left-- == 0) {
            state.PauseTiming();
            for (int i = 0; i < Count; ++i) {
                copies[i]->SetTransform(0, PlaceAt(i, 0), RotationAt(0), false);
                for (int sample = 0; sample < Samples; ++sample) {
                    const int tick = sample * Between;
                    copies[i]->SetTransform(
                        static_cast<std::uint8_t>(tick % 128), PlaceAt(i, tick), RotationAt(tick), true);
                }
            }
            // The interpolators begin to play after a delay, which is not measured.
            for (int frame = 0; frame < 30; ++frame)
                game.Turn(Frame);
            left = (Samples - 3) * Between * 4;
            state.ResumeTiming();
        }
        game.Turn(Frame);
    }
}

void BareCurves(benchmark::State& state) {
    struct Curve {
        std::array<Vector3, 4> Points;
        std::array<Quaternion, 2> Rotations;
        Vector3 Position;
        Quaternion Rotation;
    };

    std::vector<Curve> curves(Count);
    for (int i = 0; i < Count; ++i) {
        for (int tick = 0; tick < 4; ++tick)
            curves[i].Points[tick] = PlaceAt(i, tick * 25);
        curves[i].Rotations = {RotationAt(25), RotationAt(50)};
    }
    float elapsed = 0;
    for (auto _ : state) {
        elapsed = elapsed > 1.5f ? 0 : elapsed + static_cast<float>(Frame);
        for (Curve& curve : curves) {
            const auto& [before, start, end, after] = curve.Points;
            curve.Position = Interpolate::CatmullRom(before, start, end, after, elapsed, 1.6f);
            curve.Rotation = Slerp(curve.Rotations[0], curve.Rotations[1], elapsed / 1.6f);
        }
        benchmark::DoNotOptimize(curves.data());
        benchmark::ClobberMemory();
    }
}

BENCHMARK(Interpolators);
BENCHMARK(BareCurves);

}

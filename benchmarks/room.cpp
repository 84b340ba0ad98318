#include "audio/GameAudio.h"
#include "content/Players.h"
#include "content/Square.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "foundation/services/ServiceLocator.h"
#include "Limit.h"
#include "player/cameras/CameraService.h"
#include "player/movement/RemoteInterpolator.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::MovementController::RemoteInterpolator;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

// Whole frames in which everybody on the square runs about.
const Limit EachPlayerCostsTheSame("Room/100", 12, "Room/10");

constexpr int FramesBetweenSamples = 4;

// Each goes round a circle of his own on the square, in view wherever he is.
Vector3 PlaceAt(std::size_t player, int tick) {
    const Vector3 middle(static_cast<float>(player % 10) * 2 - 9, 0, static_cast<float>(player / 10) * 2 - 9);
    return middle + FromEuler(0, static_cast<float>(tick) * 8, 0) * Axis::Forward * 2.0f;
}

void Room(benchmark::State& state) {
    Runtime game;
    const GameAudio audio;
    ServiceLocator::Add(Make<Quenlow::Zimbary::Gameplay::CameraSystem::CameraService>());
    Part<Scenes>().LoadNow("Town", [](Scene& scene) { Content::BuildTown(scene); });
    Camera::Main()->Transform().SetPlacement({0, 10, -28}, FromEuler(15, 0, 0));
    std::vector<Handle<RemoteInterpolator>> players;
    for (int i = 0; i < state.range(0); ++i)
        players.push_back(Copy(TemplateOf(Content::BuildRemotePlayer)).Get<RemoteInterpolator>());
    int frame = 0;
    const auto turn = [&] {
        if (++frame % FramesBetweenSamples == 0) {
            const int tick = frame / FramesBetweenSamples;
            for (std::size_t i = 0; i < players.size(); ++i)
                players[i]->SetTransform(static_cast<std::uint8_t>(tick % 128), PlaceAt(i, tick),
                    FromEuler(0, static_cast<float>(tick) * 8 + 90, 0), true);
        }
        game.Turn(1 / 60.0);
    };
    // Until all are dressed and run.
    for (int i = 0; i < 120; ++i)
        turn();
    for (auto _ : state)
        turn();
}

BENCHMARK(Room)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);

}

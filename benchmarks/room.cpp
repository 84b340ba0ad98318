#include "audio/GameAudio.h"
#include "boot/InWorldTest.h"
#include "content/items/AvatarItems.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/VehicleItems.h"
#include "content/Players.h"
#include "content/Square.h"
#include "content/vehicles/Road.h"
#include "engine/graphics/Picture.h"
#include "Limit.h"
#include "player/movement/RemoteInterpolator.h"
#include "session/features/EntityMovementFeature.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "world/entities/EntitySystemExtensions.h"
#include "world/entities/messages/SlotMessage.h"

#include <glm/ext/matrix_clip_space.hpp>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::EntityId;
using Entities::EntitySystem;
using Entities::EntitySystemExtensions;
using Entities::Messages::SlotMessage;
using MovementController::RemoteInterpolator;
using Server::ServerBehaviour::EntityMovementFeature;
using Utils::ServiceLocator;

namespace {

// Frames in which all players on the square run: ten times as many players may take twelve times as long.
const Limit EachPlayerCostsTheSame("Runners/100", 12, "Runners/10");
// The main thread's work in a frame of a full room, without drawing, is compared with plain loops that do
// only what is indispensable. It takes about 15 times as long: the loops go through arrays, while the game
// has to fetch thousands of objects from memory. Where memory is slow it takes up to 25 times as long, and
// needs LIMIT_TOLERANCE.
const Limit AFullRoomIsSmooth("FullRoom", 18, "WhatAFullRoomNeeds");

constexpr double FrameLength = 1 / 60.0;
constexpr int FramesBetweenSamples = 4;

// Each player runs in a circle of his own on the square and is always in view.
Vector3 PlaceAt(std::size_t player, int tick) {
    const Vector3 middle(static_cast<float>(player % 10) * 2 - 9, 0, static_cast<float>(player / 10) * 2 - 9);
    return middle + FromEuler(0, static_cast<float>(tick) * 8, 0) * Axis::Forward * 2.0f;
}

float YawAt(int tick) {
    return static_cast<float>(tick) * 8 + 90;
}

void Runners(benchmark::State& state) {
    Runtime game;
    const GameAudio audio;
    ServiceLocator::Add(Make<CameraSystem::CameraService>());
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
                    FromEuler(0, YawAt(tick), 0), true);
        }
        game.Turn(FrameLength);
    };
    // Lets all players get dressed and start to run.
    for (int i = 0; i < 120; ++i)
        turn();
    for (auto _ : state)
        turn();
}

BENCHMARK(Runners)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);

// --- A full room of the game ---

constexpr std::size_t Players = 100;
constexpr int Things = 400;
constexpr int Cars = 20;

// The game with all its screens and services, in a world with a hundred other players. They join over
// connections of their own. After that, their positions are passed to the client in the format of the server.
class Room : public InWorldTest {
public:
    Room() {
        AddPlayers();
        BuildHouses();
        PlaceThings();
        // Waits until everything has been created and all players are dressed.
        const auto& players = ServiceLocator::Get<PlayerService>()->PlayersByUserId();
        const auto isDressed = [](const auto& entry) { return entry.second->CharacterView()->IsReady(); };
        TurnUntil(
            [&] {
                return std::ranges::all_of(_creations, [](const auto& task) { return task.IsCompleted(); }) &&
                       std::ranges::all_of(players, isDressed);
            },
            FrameLength);
        for (int i = 0; i < 120; ++i)
            TurnOnce();
    }

    void TurnOnce() {
        if (++_frame % FramesBetweenSamples == 0)
            DeliverPositions(_frame / FramesBetweenSamples);
        Turn(FrameLength);
    }

    void TestBody() override {}

private:
    void AddPlayers() {
        _place.DoGuestsLeave = false;
        _place.Waypoints = {{}};
        _place.Outfits = ChooseClothes();
        for (unsigned i = 0; i < Players; ++i)
            _guests.push_back(Servers.CreateGuest(_place, i + 1));
        const auto& players = ServiceLocator::Get<PlayerService>()->PlayersByUserId();
        double now = 0;
        TurnUntil(
            [&] {
                now += FrameLength;
                for (const auto& guest : _guests)
                    guest->Update(now);
                return players.Count() == Players + 1;
            },
            FrameLength);
        for (const auto& [id, player] : players) {
            if (player != ServiceLocator::Get<PlayerService>()->TryGetLocalPlayer())
                _avatarIds.push_back(player->Entity()->Id().ToString());
        }
    }

    // Gives outfits of one piece of each kind, each outfit with other pieces than the one before.
    static std::vector<std::vector<int>> ChooseClothes() {
        std::map<TagSystem::Tag*, std::vector<int>> kinds;
        for (const auto& item : AssetOf(Content::BuildAvatarItems).Items)
            kinds[item->Tags().front().Get()].push_back(item->Id());
        std::vector<std::vector<int>> looks(24);
        for (std::size_t i = 0; i < looks.size(); ++i) {
            for (const auto& [tag, pieces] : kinds)
                looks[i].push_back(pieces[i % pieces.size()]);
        }
        return looks;
    }

    void Create(const std::string& id, int item) {
        _creations.emplace_back(
            EntitySystemExtensions::CreateFromItem(ServiceLocator::Get<EntitySystem>(), EntityId(id), item));
    }

    void BuildHouses() {
        const auto& houses = AssetOf(Content::BuildHouseItems).Items;
        const auto& plots = ServiceLocator::Get<House::HouseService>()->Terrains();
        for (std::size_t i = 0; i < plots.size(); ++i) {
            const std::string id = fmt::format("house-{}-", i);
            Create(id, houses[i % houses.size()]->Id());
            const auto built = SlotMessage::CreatePair(plots[i]->SlotId(), EntityId(id), true);
            const Ref<EntitySystem> entities = ServiceLocator::Get<EntitySystem>();
            entities->Dispatcher().Dispatch(built.Slot);
            entities->Dispatcher().Dispatch(built.Occupy);
        }
    }

    void PlaceThings() {
        std::string records;
        const auto put = [&](const std::string& id, int item, const Vector3& place, float yaw) {
            Create(id, item);
            records += RecordOf(id, 0, place, yaw);
        };
        const auto& cars = AssetOf(Content::BuildVehicleItems).Items;
        for (int i = 0; i < Cars; ++i) {
            const auto road = Content::Vehicles::RoadAt(Content::Vehicles::RoadLength() / Cars * i);
            put(fmt::format("car-{}-", i), cars[i % cars.size()]->Id(), road.Position, 0);
        }
        const auto& things = AssetOf(Content::BuildHoldableItems).Items;
        for (int i = 0; i < Things; ++i) {
            // The things lie in a spiral round the fountain.
            const auto number = static_cast<float>(i);
            const Vector3 place = FromEuler(0, number * 137.5f, 0) * Axis::Forward * std::sqrt(number + 20);
            put(fmt::format("thing-{}-", i), things[i % things.size()]->Id(), place, number);
        }
        Deliver(records, EntityMovementFeature::Moment::Initial);
    }

    static std::string RecordOf(const std::string& id, int tick, const Vector3& place, float yaw) {
        std::string pose(1, static_cast<char>(tick % 128));
        for (const float value : {place.x, place.y, place.z, yaw})
            pose += LocalServer::Wire::Number(std::bit_cast<std::int32_t>(value));
        return LocalServer::PositionRecord(id, pose);
    }

    void DeliverPositions(int tick) {
        std::string records;
        for (std::size_t i = 0; i < _avatarIds.size(); ++i)
            records += RecordOf(_avatarIds[i], tick, PlaceAt(i, tick), YawAt(tick));
        Deliver(records, EntityMovementFeature::Moment::Update);
    }

    static void Deliver(const std::string& records, EntityMovementFeature::Moment moment) {
        const std::string batch = LocalServer::CompressPositions(records);
        Controller().Connection()->Movement->DecodeCompressedStateBuffer(
            {batch.begin(), batch.end()}, moment);
    }

    LocalServer::GuestPlace _place;
    std::vector<std::unique_ptr<LocalServer::Guest>> _guests;
    std::vector<Task<Ref<Entities::EntityActor>>> _creations;
    // The entity ids of the other players' avatars.
    std::vector<std::string> _avatarIds;
    int _frame = 0;
};

// Pushes the game out of the processor's caches, as other work does between two frames.
void TouchOtherMemory() {
    constexpr std::size_t CacheLine = 64;
    static std::vector<char> memory(24 << 20);
    for (std::size_t i = 0; i < memory.size(); i += CacheLine)
        ++memory[i];
    benchmark::ClobberMemory();
}

// The processor time of this thread, in seconds. Other processes that interrupt it add nothing.
double ThreadTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

// Measures a frame by the fastest quarter of all frames, because other processes also slow down the memory.
template <class F>
void MeasureFrames(benchmark::State& state, const F& frame) {
    constexpr int Count = 60;
    for (auto _ : state) {
        std::vector<double> times;
        for (int i = 0; i < Count; ++i) {
            double time = 0;
            // Only one of these frames gets new positions, so the average over them is taken.
            for (int part = 0; part < FramesBetweenSamples; ++part) {
                TouchOtherMemory();
                const double start = ThreadTime();
                frame();
                time += ThreadTime() - start;
            }
            times.push_back(time / FramesBetweenSamples);
        }
        std::ranges::nth_element(times, times.begin() + Count / 4);
        state.SetIterationTime(times[Count / 4]);
    }
}

void FullRoom(benchmark::State& state) {
    Log::SetPrinted(false);
    Room room;
    MeasureFrames(state, [&] { room.TurnOnce(); });
}

// Does the least work that such a frame needs, in plain loops over arrays: samples two clips for each figure,
// places all bones, and tests all bounding boxes against the view.
void WhatAFullRoomNeeds(benchmark::State& state) {
    constexpr std::size_t Bones = 29;
    constexpr std::size_t Keys = 16;
    constexpr std::size_t Boxes = 3300;
    using Turns = std::array<std::array<Quaternion, Keys>, Bones>;

    struct Figure {
        std::array<Matrix4, Bones> FromRest;
        std::array<Matrix4, Bones> Places;
        std::array<Matrix4, Bones> Pose;
    };

    std::array<Turns, 2> clips;
    for (std::size_t bone = 0; bone < Bones; ++bone) {
        for (std::size_t key = 0; key < Keys; ++key) {
            const float angle = static_cast<float>(bone * key);
            clips[0][bone][key] = FromEuler(angle, 0, 0);
            clips[1][bone][key] = FromEuler(0, angle, 0);
        }
    }
    std::vector<Figure> figures(Players, {{Matrix4(1)}, {Matrix4(1)}, {Matrix4(1)}});
    std::vector<Bounds> boxes(Boxes);
    for (std::size_t i = 0; i < Boxes; ++i)
        boxes[i] = {PlaceAt(i % Players, static_cast<int>(i)), Vector3(1)};
    std::vector<const Bounds*> seen;
    float time = 0;
    MeasureFrames(state, [&] {
        time = std::fmod(time + 0.1f, Keys - 1.0f);
        const auto key = static_cast<std::size_t>(time);
        const float part = time - std::floor(time);
        const auto turnAt = [&](const Turns& clip, std::size_t bone) {
            return clip[bone][key] * (1 - part) + clip[bone][key + 1] * part;
        };
        for (Figure& figure : figures) {
            for (std::size_t bone = 0; bone < Bones; ++bone) {
                const Quaternion turn =
                    glm::normalize(turnAt(clips[0], bone) * 0.4f + turnAt(clips[1], bone) * 0.6f);
                const Matrix4 place = PlacementMatrix({0, 0.1f, 0}, turn, Vector3(1));
                figure.Places[bone] = bone > 0 ? figure.Places[bone / 2] * place : place;
                figure.Pose[bone] = figure.Places[bone] * figure.FromRest[bone];
            }
        }
        const Frustum frustum(glm::perspectiveLH_NO(1.0f, 1.8f, 0.3f, 1000.0f));
        seen.clear();
        for (const Bounds& box : boxes) {
            if (frustum.Overlaps(box))
                seen.push_back(&box);
        }
        benchmark::DoNotOptimize(figures.data());
        benchmark::DoNotOptimize(seen.data());
        benchmark::ClobberMemory();
    });
}

// Each repetition starts the whole game, so there are few.
BENCHMARK(FullRoom)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)->Repetitions(3);
BENCHMARK(WhatAFullRoomNeeds)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

}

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
#include <random>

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
// only what is indispensable. It takes 8 to 10 times as long.
const Limit AFullRoomIsSmooth("FullRoom", 11, "LeastWork");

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
        _place.DoPlayersLeave = false;
        _place.Waypoints = {{}};
        _place.Outfits = ChooseClothes();
        for (unsigned i = 0; i < Players; ++i)
            _others.push_back(Servers.CreatePlayer(_place, i + 1));
        const auto& players = ServiceLocator::Get<PlayerService>()->PlayersByUserId();
        double now = 0;
        TurnUntil(
            [&] {
                now += FrameLength;
                for (const auto& other : _others)
                    other->Update(now);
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

    LocalServer::Venue _place;
    std::vector<std::unique_ptr<LocalServer::SimulatedPlayer>> _others;
    std::vector<Task<Ref<Entities::EntityActor>>> _creations;
    // The entity ids of the other players' avatars.
    std::vector<std::string> _avatarIds;
    int _frame = 0;
};

// Creates objects that are visited in another order than they lie in memory, like most objects of the game.
template <class T>
std::vector<std::unique_ptr<T>> Scatter(std::size_t count) {
    std::vector<std::unique_ptr<T>> objects(count);
    std::ranges::generate(objects, [] { return std::make_unique<T>(); });
    std::ranges::shuffle(objects, std::mt19937());
    return objects;
}

// The least work that a frame of a full room needs, in plain loops: samples two clips for each figure, places
// all bones, and tests all bounding boxes against the view.
class LeastWork {
public:
    LeastWork() {
        for (std::size_t bone = 0; bone < Bones; ++bone) {
            for (std::size_t key = 0; key < Keys; ++key) {
                const float angle = static_cast<float>(bone * key);
                _clips[0][bone][key] = FromEuler(angle, 0, 0);
                _clips[1][bone][key] = FromEuler(0, angle, 0);
            }
        }
        for (std::size_t i = 0; i < _boxes.size(); ++i)
            *_boxes[i] = {PlaceAt(i % Players, static_cast<int>(i)), Vector3(1)};
    }

    void DoOnce() {
        _time = std::fmod(_time + 0.1f, Keys - 1.0f);
        for (std::size_t root = 0; root < _bones.size(); root += Bones)
            PlaceFigure(std::span(_bones).subspan(root, Bones));
        const Frustum frustum(glm::perspectiveLH_NO(1.0f, 1.8f, 0.3f, 1000.0f));
        _seen.clear();
        for (const auto& box : _boxes) {
            if (frustum.Overlaps(*box))
                _seen.push_back(box.get());
        }
        benchmark::DoNotOptimize(_bones.data());
        benchmark::DoNotOptimize(_seen.data());
        benchmark::ClobberMemory();
    }

private:
    static constexpr std::size_t Bones = 29;
    static constexpr std::size_t Keys = 16;
    using Turns = std::array<std::array<Quaternion, Keys>, Bones>;

    struct Bone {
        Matrix4 FromRest{1};
        Matrix4 Place{1};
        Matrix4 Pose{1};
    };

    void PlaceFigure(std::span<const std::unique_ptr<Bone>> bones) const {
        const auto key = static_cast<std::size_t>(_time);
        const float part = _time - std::floor(_time);
        const auto turnAt = [&](const Turns& clip, std::size_t bone) {
            return clip[bone][key] * (1 - part) + clip[bone][key + 1] * part;
        };
        for (std::size_t i = 0; i < Bones; ++i) {
            const Quaternion turn = glm::normalize(turnAt(_clips[0], i) * 0.4f + turnAt(_clips[1], i) * 0.6f);
            const Matrix4 place = PlacementMatrix({0, 0.1f, 0}, turn, Vector3(1));
            bones[i]->Place = i > 0 ? bones[i / 2]->Place * place : place;
            bones[i]->Pose = bones[i]->Place * bones[i]->FromRest;
        }
    }

    std::array<Turns, 2> _clips;
    std::vector<std::unique_ptr<Bone>> _bones = Scatter<Bone>(Players * Bones);
    std::vector<std::unique_ptr<Bounds>> _boxes = Scatter<Bounds>(3300);
    std::vector<const Bounds*> _seen;
    float _time = 0;
};

// Pushes everything else out of the processor's caches, as other work does between two frames.
void TouchOtherMemory() {
    constexpr std::size_t CacheLine = 64;
    static std::vector<char> memory(64 << 20);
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

template <class F>
double TimeOf(const F& work) {
    TouchOtherMemory();
    const double start = ThreadTime();
    work();
    return ThreadTime() - start;
}

// The longest time of the fastest quarter, because other processes also slow down the memory.
double Typical(std::vector<double> times) {
    const auto quarter = times.begin() + static_cast<std::ptrdiff_t>(times.size() / 4);
    std::ranges::nth_element(times, quarter);
    return *quarter;
}

// Measures the game and the least work in turn, because other processes slow down a machine for seconds.
void FullRoom(benchmark::State& state) {
    Log::SetPrinted(false);
    Room room;
    LeastWork leastWork;
    for (auto _ : state) {
        std::vector<double> frames(60);
        std::vector<double> needed(frames.size());
        for (std::size_t i = 0; i < frames.size(); ++i) {
            // Only one of these frames gets new positions, so the average over them is taken.
            for (int part = 0; part < FramesBetweenSamples; ++part) {
                frames[i] += TimeOf([&] { room.TurnOnce(); }) / FramesBetweenSamples;
                needed[i] += TimeOf([&] { leastWork.DoOnce(); }) / FramesBetweenSamples;
            }
        }
        state.SetIterationTime(Typical(frames));
        state.counters["LeastWork"] = Typical(needed);
    }
}

// Each repetition starts the whole game, so there are few.
BENCHMARK(FullRoom)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)->Repetitions(3);

}

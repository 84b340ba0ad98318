#include "engine/core/Log.h"
#include "Limit.h"
#include "localserver/Positions.h"
#include "net/server/GravelwingServer.h"
#include "session/features/EntityMovementFeature.h"

#include <zlib.h>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using Components::TransformComponent;
using Server::ServerBehaviour::EntityMovementFeature;

namespace {

constexpr int Players = 100;
constexpr int IdleEntities = 5000;

// Applying a batch of positions to the components is compared with inflating it and storing the bare records.
const Limit PositionsAreCheap("ABatchOfPositions", 5, "InflatingAndKeeping");
// Entities without messages must cost nothing in a frame.
const Limit IdleEntitiesAreFree("AFrameWithIdleEntities", 1.5, "AFrameWithoutEntities");

std::string IdOf(int number) {
    return "avatar-" + std::to_string(number);
}

Bytes MakeBatch() {
    std::string records;
    for (int i = 0; i < Players; ++i) {
        std::string pose(LocalServer::PoseSize, '\0');
        for (std::size_t byte = 0; byte < pose.size(); ++byte)
            pose[byte] = static_cast<char>(i * 31 + static_cast<int>(byte) * 7);
        records += LocalServer::PositionRecord(IdOf(i), pose);
    }
    const std::string payload = LocalServer::CompressPositions(records);
    return {payload.begin(), payload.end()};
}

void BuildSettings(Configuration::Settings& settings) {
    const auto entities = Make<EntitySystemSettings>();
    // As in the game, position messages are not logged: 1,500 of them arrive in a second.
    entities->IgnoreProcessing = {ComponentType::Of<TransformComponent>()};
    entities->IgnoreLogTypes._production = {LogLevel::Info};
    settings._configurationSections = {entities};
}

struct World {
    explicit World(int entities) {
        AssetOf(BuildSettings);
        Utils::ServiceLocator::Add(Entities);
        for (int i = 0; i < entities; ++i)
            Entities->RegisterEntity(EntityId(IdOf(i)), EntitySystem::Components{Make<TransformComponent>()});
        Game.Turn();
    }

    Runtime Game;
    const Ref<EntitySystem> Entities = Make<EntitySystem>();
};

void ABatchOfPositions(benchmark::State& state) {
    const Bytes batch = MakeBatch();
    World world(Players);
    const auto feature =
        Make<EntityMovementFeature>(Make<Server::Gravelwing::GravelwingServer>("127.0.0.1", 1, 1));
    for (auto _ : state) {
        feature->DecodeCompressedStateBuffer(batch, EntityMovementFeature::Moment::Update);
        world.Game.Turn();
    }
}

BENCHMARK(ABatchOfPositions);

void InflatingAndKeeping(benchmark::State& state) {
    const Bytes batch = MakeBatch();
    std::map<std::string, std::string> kept;
    for (auto _ : state) {
        z_stream stream = {};
        inflateInit2(&stream, -MAX_WBITS);
        std::string records(16'384, '\0');
        stream.next_in = const_cast<Bytef*>(batch.data());
        stream.avail_in = static_cast<uInt>(batch.size());
        stream.next_out = reinterpret_cast<Bytef*>(records.data());
        stream.avail_out = static_cast<uInt>(records.size());
        inflate(&stream, Z_FINISH);
        std::string_view left(records.data(), stream.total_out);
        inflateEnd(&stream);
        while (!left.empty()) {
            const auto length = static_cast<unsigned char>(left[0]);
            kept[std::string(left.substr(1, length))] = left.substr(1 + length, LocalServer::PoseSize);
            left.remove_prefix(1 + length + LocalServer::PoseSize);
        }
    }
}

BENCHMARK(InflatingAndKeeping);

void TurnFrames(benchmark::State& state, int entities) {
    World world(entities);
    for (auto _ : state)
        world.Game.Turn();
}

void AFrameWithIdleEntities(benchmark::State& state) {
    TurnFrames(state, IdleEntities);
}

BENCHMARK(AFrameWithIdleEntities);

void AFrameWithoutEntities(benchmark::State& state) {
    TurnFrames(state, 0);
}

BENCHMARK(AFrameWithoutEntities);

}

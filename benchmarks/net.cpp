#include "../tests/support/Listener.h"
#include "Allocations.h"
#include "engine/core/Runtime.h"
#include "engine/net/TcpConnection.h"
#include "Limit.h"
#include "localserver/Positions.h"
#include "net/transport/GravelwingClient.h"

#include <latch>
#include <sched.h>
#include <zlib.h>

using namespace Gravelwing;
namespace Wire = LocalServer::Wire;

namespace {

using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

// --- Receiving ---

constexpr int Events = 1'000'000;
constexpr int PayloadSize = 64;

// Receiving events with the client is compared with a loop that only splits the stream into frames.
const Limit ClientOverhead("ReceivingEvents", 2, "CuttingFrames");

// Lets a client join a room. Its next message makes the server send all events at once.
void ServeEvents(const Listener& listener) {
    const int peer = listener.Accept();
    const auto reply = [peer](const std::string& bytes) {
        send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    };
    char word[100];
    recv(peer, word, sizeof word, 0);
    reply(Wire::Frame(Wire::Batch({Wire::Connected(1, "key"), Wire::JoinedRoom(7, {})})));
    recv(peer, word, sizeof word, 0);
    std::string block;
    for (int i = 0; i < 1000; ++i)
        block += Wire::Frame(Wire::RoomEvent("EPU", std::string(PayloadSize, 'x')));
    for (int i = 0; i < Events / 1000; ++i)
        reply(block);
    close(peer);
}

// Pins this thread, and those that it starts, to one core. So the receiver always finds its buffer filled,
// and the results do not depend on the scheduler.
class OneCore {
public:
    OneCore() {
        sched_getaffinity(0, sizeof _before, &_before);
        cpu_set_t one;
        CPU_ZERO(&one);
        CPU_SET(static_cast<unsigned>(sched_getcpu()), &one);
        sched_setaffinity(0, sizeof one, &one);
    }

    ~OneCore() { sched_setaffinity(0, sizeof _before, &_before); }

    OneCore(const OneCore&) = delete;
    OneCore& operator=(const OneCore&) = delete;

private:
    cpu_set_t _before;
};

// The processor time that this thread has used so far, in seconds.
double ThreadTime() {
    timespec work = {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &work);
    return static_cast<double>(work.tv_sec) + static_cast<double>(work.tv_nsec) * 1e-9;
}

void ReceivingEvents(benchmark::State& state) {
    const OneCore core;
    Engine::Runtime game;
    for (auto _ : state) {
        const Listener listener;
        std::thread server([&] { ServeEvents(listener); });
        std::latch joined(1);
        std::latch done(1);
        int received = 0;
        double work = 0;
        const auto client = Engine::Make<GravelwingClient>("127.0.0.1", listener.Port);
        client->OnRoomJoined([&](const RoomJoinedResponse&) {
            work = -ThreadTime();
            joined.count_down();
        });
        client->OnRoomEvent("EPU", [&](const RoomEvent& event) {
            benchmark::DoNotOptimize(event.Data.data());
            if (++received < Events)
                return;
            work += ThreadTime();
            done.count_down();
        });
        client->Connect();
        joined.wait();
        client->EmitEvent("go", {}, Delivery::Reliable);
        done.wait();
        state.SetIterationTime(work);
        server.join();
    }
}

void CuttingFrames(benchmark::State& state) {
    const OneCore core;
    for (auto _ : state) {
        const Listener listener;
        std::thread server([&] { ServeEvents(listener); });
        const auto connection =
            Engine::TcpConnection::Open("127.0.0.1", listener.Port, Clock::now() + std::chrono::seconds(10));
        std::vector<std::uint8_t> block(256 << 10);
        connection->Send(Engine::BytesOf("hello"));
        connection->Receive(block);
        const double before = ThreadTime();
        connection->Send(Engine::BytesOf("go"));
        std::size_t left = 0;
        for (int received = 0; received < Events;) {
            const std::size_t end = left + connection->Receive({&block[left], block.size() - left});
            std::size_t position = 0;
            while (end - position >= 4) {
                const auto length = static_cast<std::size_t>(
                    Wire::ToNumber({reinterpret_cast<const char*>(&block[position]), 4}));
                if (end - position < 4 + length)
                    break;
                position += 4 + length;
                const std::vector<std::uint8_t> payload(&block[position - PayloadSize], &block[position]);
                benchmark::DoNotOptimize(payload.data());
                ++received;
            }
            left = end - position;
            std::copy_n(&block[position], left, block.data());
        }
        state.SetIterationTime(ThreadTime() - before);
        server.join();
    }
}

// --- Encoding ---

void EncodingAnEvent(benchmark::State& state) {
    const FeatherSerialization serialization;
    const Engine::Bytes data(PayloadSize);
    const AllocationLimit one(state, 1);
    for (auto _ : state)
        benchmark::DoNotOptimize(serialization.Serialize(OutgoingMessage::RoomEvent{"pvsvrstssu", data}));
}

void DecodingAnEvent(benchmark::State& state) {
    const FeatherSerialization serialization;
    const std::string body = Wire::RoomEvent("pvsvrstssu", std::string(PayloadSize, 'x'));
    const AllocationLimit none(state, 0);
    for (auto _ : state)
        benchmark::DoNotOptimize(serialization.Deserialize(Engine::BytesOf(body)));
}

// --- A crowded room ---

constexpr int Clients = 100;
constexpr int Records = 30;
constexpr Seconds SendingInterval(1.0 / 15);

// Each position must reach all clients within two sending intervals.
const Limit PositionDelay("SlowestPosition", 1, "TwoSendingIntervals");

// Remembers when each client sent each record, and the longest time that a record took to reach any client.
struct Crowd {
    std::array<std::array<std::atomic<Clock::time_point>, Records>, Clients> Sent;
    std::atomic<Clock::duration> Slowest = Clock::duration(0);
    std::atomic<int> Received = 0;

    void Receive(Engine::ByteView compressed) {
        std::array<std::uint8_t, 65536> records;
        z_stream stream = {};
        inflateInit2(&stream, -15);
        stream.next_in = const_cast<Bytef*>(compressed.data());
        stream.avail_in = static_cast<uInt>(compressed.size());
        stream.next_out = records.data();
        stream.avail_out = records.size();
        inflate(&stream, Z_FINISH);
        inflateEnd(&stream);
        const Clock::time_point now = Clock::now();
        for (std::size_t i = 0; i < stream.total_out;) {
            const std::size_t idLength = records[i];
            const int id = std::stoi(std::string(reinterpret_cast<const char*>(&records[i + 1]), idLength));
            const Clock::duration delay =
                now - Sent[static_cast<std::size_t>(id - 1)][records[i + 1 + idLength]].load();
            Clock::duration slowest = Slowest;
            while (delay > slowest && !Slowest.compare_exchange_weak(slowest, delay)) {
            }
            i += idLength + 18;
            ++Received;
        }
    }
};

void SlowestPosition(benchmark::State& state) {
    Engine::Runtime game;
    for (auto _ : state) {
        Crowd crowd;
        LocalServer::GameServer server;
        LocalServer::RelayPositions(server);
        server.SetTickInterval(std::chrono::duration_cast<std::chrono::milliseconds>(SendingInterval));
        server.SetConnectHandler([&](LocalServer::User& user) {
            user.Send(Wire::Connected(user.Id, user.Key));
            server.Join(user, 7);
        });
        std::latch joined(Clients);
        std::vector<Engine::Ref<GravelwingClient>> clients;
        for (int i = 0; i < Clients; ++i) {
            const auto client =
                Engine::Make<GravelwingClient>("127.0.0.1", server.TcpPort(), server.UdpPort());
            client->OnRoomJoined([&](const RoomJoinedResponse&) { joined.count_down(); });
            client->OnRoomEvent("EPC", [&](const RoomEvent& event) { crowd.Receive(event.Data); });
            client->Connect();
            clients.push_back(client);
        }
        joined.wait();

        Clock::time_point next = Clock::now();
        Engine::Bytes record(17);
        for (std::uint8_t i = 0; i < Records; ++i) {
            record[0] = i;
            for (const auto& client : clients) {
                std::this_thread::sleep_until(next);
                next += std::chrono::duration_cast<Clock::duration>(SendingInterval / Clients);
                crowd.Sent[static_cast<std::size_t>(client->PlayerId().value() - 1)][i] = Clock::now();
                client->EmitRoomEvent("PPU", record, Delivery::Unreliable);
            }
        }
        const Clock::time_point end = Clock::now() + std::chrono::seconds(1);
        while (crowd.Received < Records * Clients * Clients && Clock::now() < end)
            std::this_thread::sleep_for(Seconds(0.01));
        if (crowd.Received < Records * Clients * Clients)
            state.SkipWithError("some positions did not arrive");
        state.SetIterationTime(Seconds(crowd.Slowest.load()).count());
    }
}

void TwoSendingIntervals(benchmark::State& state) {
    for (auto _ : state)
        state.SetIterationTime(2 * SendingInterval.count());
}

BENCHMARK(ReceivingEvents)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
BENCHMARK(CuttingFrames)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
BENCHMARK(EncodingAnEvent);
BENCHMARK(DecodingAnEvent);
BENCHMARK(SlowestPosition)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(TwoSendingIntervals)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}

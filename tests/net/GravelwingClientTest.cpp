#include "net/transport/GravelwingClient.h"

#include "engine/net/TcpConnection.h"
#include "engine/net/UdpSocket.h"
#include "engine/values/Text.h"
#include "net/NetTest.h"
#include "support/Listener.h"

#include <barrier>
#include <future>

namespace {

using namespace Gravelwing;
using namespace std::string_literals;
using namespace std::chrono_literals;
namespace Wire = LocalServer::Wire;
using Engine::BytesOf;
using Engine::EnumeratorName;
using Engine::LogLevel;
using Engine::Ref;
using LocalServer::User;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Room = 7;

class GravelwingClientTest : public NetTest {
protected:
    // A client whose callbacks write into the journal.
    Ref<GravelwingClient> MakeClient(std::optional<int> tcpPort = {}) {
        auto client =
            Engine::Make<GravelwingClient>("127.0.0.1", tcpPort.value_or(Server.TcpPort()), Server.UdpPort());
        client->OnConnected([this](GravelwingClient&) { Reports.Write("connected"); });
        client->OnConnectionFailed(
            [this](ConnectionFailureReason reason) { Reports.Write("failed: " + EnumeratorName(reason)); });
        client->OnDisconnected([this](GravelwingClient&) { Reports.Write("disconnected"); });
        client->OnRoomJoined([this, raw = client.Get()](const RoomJoinedResponse& response) {
            Reports.Write(response.IsSuccess() ? Engine::Format("joined {0}", raw->RoomId()) : "not joined");
        });
        client->OnRoomLeft([this](const RoomLeftResponse& response) {
            Reports.Write(Engine::Format("left {0}", response.RoomId));
        });
        for (const char* name : {"a", "b", "c"}) {
            client->OnRoomEvent(name, [this](const RoomEvent& event) {
                Reports.Write(Engine::Format("{0}:{1}", event.EventName, Engine::TextOf(event.Data)));
            });
        }
        return client;
    }

    // A connected client in a room. Its first two reports, which AwaitReports leaves out, have arrived.
    Ref<GravelwingClient> MakeClientInRoom() {
        Server.SetConnectHandler([this](User& user) {
            user.Send(Wire::Connected(user.Id, user.Key));
            Server.Join(user, Room);
        });
        Ref<GravelwingClient> client = MakeClient();
        client->Connect();
        EXPECT_THAT(Await(Reports, 2), ElementsAre("connected", "joined 7"));
        return client;
    }

    User& UserOf(const Ref<GravelwingClient>& client) { return Server.UserOf(client->PlayerId().value()); }

    // Waits for this many reports since the client was in its room, and returns them.
    std::vector<std::string> AwaitReports(std::size_t count) {
        std::vector<std::string> reports = Await(Reports, count + 2);
        reports.erase(reports.begin(), reports.begin() + 2);
        return reports;
    }
};

TEST_F(GravelwingClientTest, AHandshakeMayBringARoomAndItsFirstEvents) {
    Server.SetConnectHandler([](User& user) {
        user.Send(Wire::Batch(
            {Wire::RoomEvent("b", "early"), Wire::Connected(user.Id, user.Key), Wire::JoinedRoom(Room, {}),
                Wire::RoomEvent("a", "1"), Wire::RoomEvent("c", "2"), Wire::RoomEvent("a", "3")}));
    });
    const Ref<GravelwingClient> client = MakeClient();
    EXPECT_EQ(client->PlayerId(), std::nullopt);
    client->Connect();
    EXPECT_THAT(Await(Reports, 5), ElementsAre("connected", "joined 7", "a:1", "c:2", "a:3"));
    EXPECT_EQ(client->RoomId(), Room);
}

TEST_F(GravelwingClientTest, AFailedHandshakeIsReportedOnce) {
    const std::string wrong = "failed: WrongConnectionResponse";

    const struct {
        const char* What;
        std::string Reply;
        std::string Report;
    } cases[] = {
        {"refused", Wire::Frame(Wire::ConnectionFailed(3)), "failed: AuthenticationFailedTimeout"},
        {"refused in a batch", Wire::Frame(Wire::Batch({Wire::Pong(), Wire::ConnectionFailed(2)})),
            "failed: AuthenticationFailedNoCredential"},
        {"a batch with neither", Wire::Frame(Wire::Batch({Wire::Pong()})), wrong},
        {"another message", Wire::Frame(Wire::Pong()), wrong},
        {"no message at all", Wire::Frame("\x63garbage"), wrong},
        {"an empty frame", Wire::Frame(""), wrong},
        {"half a frame", Wire::Frame(Wire::Connected(1, "key")).substr(0, 7), wrong},
        {"half a length", "\x00\x00"s, wrong},
        {"silence", "", wrong},
        {"an endless frame", "\x7F\xFF\xFF\xFF", wrong},
    };

    for (const auto& [what, reply, report] : cases) {
        SCOPED_TRACE(what);
        Server.SetConnectHandler([reply](User& user) {
            user.SendBytes(reply);
            user.Disconnect();
        });
        Journal reports;
        auto client = Engine::Make<GravelwingClient>("127.0.0.1", Server.TcpPort());
        client->OnConnected([&](GravelwingClient&) { reports.Write("connected"); });
        client->OnConnectionFailed(
            [&](ConnectionFailureReason reason) { reports.Write("failed: " + EnumeratorName(reason)); });
        client->OnDisconnected([&](GravelwingClient&) { reports.Write("disconnected"); });
        client->Connect();
        Await(reports, 1);
        EXPECT_EQ(client->PlayerId(), std::nullopt);
        client = nullptr; // its threads have ended when this returns
        EXPECT_THAT(reports.Entries(), ElementsAre(report));
    }
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Received wrong connection response"));
}

TEST_F(GravelwingClientTest, AServerThatStallsIsGivenUp) {
    Server.SetConnectHandler([](User&) {});
    const Ref<GravelwingClient> client = MakeClient();
    client->SetTimeLimits(10s, 0s);
    client->Connect();
    EXPECT_THAT(Await(Reports, 1), ElementsAre("failed: WrongConnectionResponse"));
}

TEST_F(GravelwingClientTest, AServerThatCannotBeReachedIsReportedBeforeConnectReturns) {
    const RefusingPort refusing;
    const Ref<GravelwingClient> client = MakeClient(refusing.Number);
    client->Connect();
    EXPECT_THAT(Reports.Entries(), ElementsAre("failed: NoConnection"));
    client->Disconnect(AbortThread::Yes);
    EXPECT_EQ(Reports.Entries().size(), 1u) << "there was no connection to end";

    // The listener accepts no connection, and its queue is full after the first one.
    const Listener full(0);
    const auto first =
        Engine::TcpConnection::Open("127.0.0.1", full.Port, std::chrono::steady_clock::now() + 60s);
    const Ref<GravelwingClient> waiting = MakeClient(full.Port);
    waiting->SetTimeLimits(0s, 10s);
    waiting->Connect();
    EXPECT_THAT(Reports.Entries(), ElementsAre("failed: NoConnection", "failed: NoConnection"));

    MakeClient(70000)->Connect();
    EXPECT_THAT(Reports.Entries().back(), "failed: Unknown");
    EXPECT_THROW(Engine::Make<GravelwingClient>("no such host", 1, 1), Engine::IoError);
}

TEST_F(GravelwingClientTest, ReconnectingKeepsTheIdentity) {
    const Ref<GravelwingClient> client = MakeClient();
    client->Connect();
    Await(Reports, 1);
    const std::optional<int> id = client->PlayerId();
    client->Disconnect(AbortThread::Yes);
    EXPECT_EQ(client->PlayerId(), std::nullopt);
    User& user = Server.UserOf(id.value());
    TurnUntil([&] { return !user.IsConnected(); });
    user.Disconnect(); // has no effect, neither now nor later

    client->Connect();
    EXPECT_THAT(Await(Reports, 3), ElementsAre("connected", "disconnected", "connected"));
    EXPECT_EQ(client->PlayerId(), id);
}

TEST_F(GravelwingClientTest, FramesAreReadHoweverTheyArrive) {
    const Ref<GravelwingClient> client = MakeClientInRoom();
    User& user = UserOf(client);
    const std::string large(200000, 'x');
    const std::string frames = Wire::Frame(Wire::RoomEvent("a", "1")) +
                               Wire::Frame(Wire::RoomEvent("b", large)) +
                               Wire::Frame(Wire::RoomEvent("c", "2"));
    user.SendBytes(frames.substr(0, 2));
    user.SendBytes(frames.substr(2, 4));
    user.SendBytes(frames.substr(6, 70000));
    user.SendBytes(frames.substr(70006));
    EXPECT_THAT(AwaitReports(3), ElementsAre("a:1", "b:" + large, "c:2"));
}

TEST_F(GravelwingClientTest, ABadFrameIsSkipped) {
    const Ref<GravelwingClient> client = MakeClientInRoom();
    User& user = UserOf(client);
    user.Send("");
    user.SendBytes(Wire::Number(-5));
    user.Send("\x63\x01\x02");
    user.Send("\x0D\xFF\xFF\xFF\xFF\x01"); // a negative length inside
    std::string deep = Wire::Pong();
    for (int i = 0; i < 1000; ++i)
        deep = Wire::Batch({deep});
    user.Send(deep);
    user.Send(Wire::RoomEvent("a", "still there"));
    EXPECT_THAT(AwaitReports(1), ElementsAre("a:still there"));

    EXPECT_EQ(std::ranges::count(Logged(LogLevel::Error), "Received empty message. Ignoring..."), 2);
    EXPECT_TRUE(HasLogged(LogLevel::Error,
        "Failed to deserialize message: 99,1,2Message is not of recognized type (Parameter 'messageType')"));
}

TEST_F(GravelwingClientTest, ABrokenStreamEndsTheConnectionOnce) {
    for (const std::string& end : {
             ""s,                                                 // between two frames
             "\x00\x00\x00"s,                                     // inside a length
             Wire::Frame(Wire::RoomEvent("a", "1")).substr(0, 6), // inside a frame
             Wire::Number((16 << 20) + 1) + "and on and on",      // a frame of an impossible length
         }) {
        SCOPED_TRACE(Engine::Join(",", BytesOf(end)));
        Ref<GravelwingClient> client = MakeClientInRoom();
        User& user = UserOf(client);
        user.SendBytes(end);
        if (!end.ends_with("on"))
            user.Disconnect();
        AwaitReports(2);
        EXPECT_EQ(client->PlayerId(), std::nullopt);
        EXPECT_EQ(client->RoomId(), std::nullopt);
        client = nullptr;
        EXPECT_THAT(AwaitReports(2), ElementsAre("left 7", "disconnected"));
        Reports.Clear();
    }
}

TEST_F(GravelwingClientTest, TheServerMovesTheUserBetweenRooms) {
    const Ref<GravelwingClient> client = MakeClientInRoom();
    User& user = UserOf(client);
    client->OnOtherUserJoinedRoom([this](int id) { Reports.Write(Engine::Format("came {0}", id)); });
    client->OnOtherUserLeftRoom([this](int id) { Reports.Write(Engine::Format("went {0}", id)); });
    user.Send(Wire::OtherUserJoinedRoom(Room, 40));
    user.Send(Wire::OtherUserLeftRoom(1, 40));

    user.Send(Wire::LeftRoom(9));
    user.Send(Wire::RoomEvent("a", "still in 7"));
    user.Send(Wire::LeftRoom(Room));
    user.Send(Wire::RoomEvent("a", "outside"));
    user.Send(Wire::JoinedRoom(8, {1, 2}));
    user.Send(Wire::RoomRefused(1));
    user.Send(Wire::RoomEvent("a", "outside again"));
    user.Send(Wire::JoinedRoom(9, {}));
    EXPECT_THAT(AwaitReports(7),
        ElementsAre("came 40", "went 40", "a:still in 7", "left 7", "joined 8", "not joined", "joined 9"));
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Received a left room 9 message but current room is 7"));
}

TEST_F(GravelwingClientTest, EventsAreSentWithTheRequestedScopeAndDelivery) {
    for (const char* key : {"x", "y"}) {
        Server.On(key, [&](const LocalServer::ReceivedEvent& event) {
            Received.Write(Engine::Format("{0}:{1} {2} {3}", event.Key, event.Payload,
                event.IsRoomEvent ? "room" : "user", event.IsReliable ? "stream" : "datagram"));
        });
    }
    const Ref<GravelwingClient> client = MakeClient();
    client->EmitEvent("x", BytesOf("too early"), Delivery::Reliable);
    client->EmitPing(Delivery::Reliable);
    client->Connect();
    Await(Reports, 1);
    client->EmitRoomEvent("y", BytesOf("nowhere"), Delivery::Reliable);
    EXPECT_THAT(Logged(LogLevel::Warning), ElementsAre("User not connected to server, ignoring event x",
                                               "User not connected to server, ignoring ping",
                                               "User not connected to any room, ignoring event y"));

    client->EmitEvent("x", BytesOf("1"), Delivery::Reliable);
    EXPECT_THAT(Await(Received, 1).back(), "x:1 user stream");
    Server.Join(UserOf(client), Room);
    Await(Reports, 2);
    client->EmitRoomEvent("y", BytesOf("2"), Delivery::Unreliable);
    EXPECT_THAT(Await(Received, 2).back(), "y:2 room datagram");
    EXPECT_THROW(client->EmitEvent(std::string(256, 'x'), {}, Delivery::Reliable), Engine::Error);

    const auto withoutDatagrams = Engine::Make<GravelwingClient>("127.0.0.1", Server.TcpPort());
    withoutDatagrams->Connect();
    TurnUntil([&] { return withoutDatagrams->PlayerId().has_value(); });
    withoutDatagrams->EmitEvent("x", BytesOf("3"), Delivery::Unreliable);
    EXPECT_THAT(Await(Received, 3).back(), "x:3 user stream");
}

TEST_F(GravelwingClientTest, DatagramsGoToTheAddressThatHasAnswered) {
    // On many machines, "localhost" has an IPv6 address too, at which this server does not listen.
    if (Engine::Address::Find("localhost", Server.TcpPort()).size() < 2)
        GTEST_SKIP() << "\"localhost\" has a single address here.";
    Server.On("x", [&](const LocalServer::ReceivedEvent& event) {
        Received.Write(event.IsReliable ? "stream" : "datagram");
    });
    const auto client = Engine::Make<GravelwingClient>("localhost", Server.TcpPort(), Server.UdpPort());
    client->Connect();
    TurnUntil([&] { return client->PlayerId().has_value(); });
    client->EmitEvent("x", {}, Delivery::Unreliable);
    client->EmitEvent("x", {}, Delivery::Reliable);
    EXPECT_EQ(Await(Received, 1).front(), "datagram");
}

TEST_F(GravelwingClientTest, AServerThatStopsReadingIsDisconnectedWithoutBlockingTheSender) {
    const Ref<GravelwingClient> client = MakeClientInRoom();
    std::promise<void> readsAgain;
    Server.On("x", [go = readsAgain.get_future().share()](const LocalServer::ReceivedEvent&) { go.wait(); });
    client->EmitEvent("x", {}, Delivery::Reliable);
    const std::string large(1 << 18, 'y');
    const std::string end = "The server has stopped reading. Ending the connection...";
    for (int i = 0; i < 1000 && !HasLogged(LogLevel::Error, end); ++i)
        client->EmitEvent("y", BytesOf(large), Delivery::Reliable);
    EXPECT_THAT(AwaitReports(2), ElementsAre("left 7", "disconnected"));
    client->Disconnect(AbortThread::Yes);
    readsAgain.set_value();
}

TEST_F(GravelwingClientTest, PingsOfTheServerAreAnswered) {
    Server.SetPongHandler([this](User&) { Received.Write("pong"); });
    const Ref<GravelwingClient> client = MakeClientInRoom();
    UserOf(client).Send(Wire::Ping());
    Await(Received, 1);
}

TEST_F(GravelwingClientTest, ABadDatagramDoesNotStopThoseAfterIt) {
    const Ref<GravelwingClient> client = MakeClientInRoom();
    User& user = UserOf(client);
    // The server learns the client's port from its first datagram.
    client->EmitEvent("x", {}, Delivery::Unreliable);
    TurnUntil([&] { return user.DatagramPort().has_value(); });

    client->OnPong([] { throw std::runtime_error("A handler that fails"); });
    const std::string good = Wire::Frame(Wire::RoomEvent("a", "1"));
    for (const std::string& bad : {""s, "\x00\x01"s, Wire::Number(0), Wire::Number(-1), good.substr(0, 6),
             Wire::Frame("\x63"), Wire::Frame(Wire::Pong())})
        user.SendDatagram(bad);
    // Datagrams from anyone but the server are ignored.
    Engine::UdpSocket stranger(Engine::UdpSocket::Family::IPv4);
    stranger.SendTo(Engine::Address::Find("127.0.0.1", *user.DatagramPort()).at(0),
        BytesOf(Wire::Frame(Wire::RoomEvent("b", ""))));

    user.SendDatagram(good + "whatever follows");
    EXPECT_THAT(AwaitReports(1), ElementsAre("a:1"));
    EXPECT_TRUE(client->PlayerId());
}

TEST_F(GravelwingClientTest, AHandlerThatFailsDoesNotKeepTheOthersFromRunning) {
    const Ref<GravelwingClient> client = MakeClientInRoom();
    client->OnRoomEvent("d", [](const RoomEvent&) { throw std::runtime_error("No luck"); });
    client->OnRoomEvent("d", [this](const RoomEvent&) { Reports.Write("second"); });
    UserOf(client).Send(Wire::RoomEvent("d", ""));
    EXPECT_THAT(AwaitReports(1), ElementsAre("second"));
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Failed to execute handler for event d: No luck"));

    // Failures of other handlers are not caught, and end the connection.
    client->OnOtherUserJoinedRoom([](int) { throw std::runtime_error("No luck"); });
    UserOf(client).Send(Wire::OtherUserJoinedRoom(Room, 40));
    EXPECT_THAT(AwaitReports(3), ElementsAre("second", "left 7", "disconnected"));
}

TEST_F(GravelwingClientTest, EveryDisconnectIsReported) {
    const Ref<GravelwingClient> client = MakeClient();
    client->Disconnect(AbortThread::Yes);
    EXPECT_THAT(Reports.Entries(), IsEmpty());

    client->Connect();
    Await(Reports, 1);
    client->Disconnect(AbortThread::Yes);
    client->Disconnect(AbortThread::Yes);
    EXPECT_THAT(Reports.Entries(), ElementsAre("connected", "disconnected", "disconnected"));
    AwaitLog(LogLevel::Warning, "ListenForData Thread aborted ");
    client->EmitEvent("x", {}, Delivery::Reliable);
    EXPECT_TRUE(HasLogged(LogLevel::Warning, "User not connected to server, ignoring event x"));
}

// Whichever side is first, nothing hangs and nothing is closed twice, and the user leaves the room once.
TEST_F(GravelwingClientTest, BothSidesMayEndTheConnectionAtOnce) {
    for (int round = 0; round < 30; ++round) {
        Ref<GravelwingClient> client = MakeClientInRoom();
        User& user = UserOf(client);
        std::barrier both(2);
        std::thread server([&] {
            both.arrive_and_wait();
            user.Disconnect();
        });
        both.arrive_and_wait();
        client->Disconnect(AbortThread::Yes);
        server.join();
        client = nullptr;
        const auto reports = Reports.Entries();
        EXPECT_EQ(std::ranges::count(reports, "left 7"), 1);
        EXPECT_THAT(
            std::ranges::count(reports, "disconnected"), testing::AllOf(testing::Ge(1), testing::Le(2)));
        Reports.Clear();
    }
}

}

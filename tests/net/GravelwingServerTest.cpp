#include "net/server/GravelwingServer.h"

#include "net/NetTest.h"
#include "protocol/onboarding.pb.h"
#include "support/Listener.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::Server;
using namespace std::string_literals;
namespace Wire = LocalServer::Wire;
using Engine::BytesOf;
using Engine::Format;
using Engine::IsMainThread;
using Engine::LogLevel;
using Engine::Ref;
using Engine::Task;
using Generated::CheckNicknameRequest;
using Generated::CheckNicknameResponse;
using LocalServer::ReceivedEvent;
using LocalServer::User;
using Quenlow::Zimbary::Gameplay::Server::Gravelwing::GravelwingServer;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Room = 7;

class GravelwingServerTest : public NetTest {
protected:
    GravelwingServerTest() {
        Server.SetConnectHandler([this](User& user) {
            user.Send(Wire::Connected(user.Id, user.Key));
            Server.Join(user, Room);
        });
    }

    // A callback that records its arguments, and expects to be called on the main thread.
    template <class... Arguments>
    Engine::Callback<void(Arguments...)> Reporter(const std::string& what) {
        return [this, what](const Arguments&... arguments) {
            EXPECT_TRUE(IsMainThread());
            std::string note = what;
            ((note += " " + Text(arguments)), ...);
            Reports.Write(note);
        };
    }

    void Connect() {
        Await(Connection->Connect(Reporter("joined"), Reporter("not joined")));
        Await(Reports, 1);
    }

    User& Peer() { return Server.UserOf(Connection->RoomUserId()); }

    static std::string Text(int value) { return std::to_string(value); }

    static std::string Text(const Engine::Bytes& value) { return std::string(Engine::TextOf(value)); }

    Ref<GravelwingServer> Connection =
        Engine::Make<GravelwingServer>("127.0.0.1", Server.TcpPort(), Server.UdpPort());
};

TEST_F(GravelwingServerTest, MessagesReachTheGameInTheirOrder) {
    Server.SetConnectHandler([](User& user) {
        user.Send(Wire::Batch({Wire::Connected(17, user.Key), Wire::JoinedRoom(Room, {}),
            Wire::RoomEvent("r", "1"), Wire::Event("e", "2"), Wire::OtherUserJoinedRoom(Room, 5),
            Wire::OtherUserLeftRoom(Room, 5), Wire::LeftRoom(Room), Wire::RoomRefused(1)}));
    });
    Connection->OnRoomMessage("r", Reporter<const Engine::Bytes&>("room"));
    Connection->OnMessage("e", Reporter<const Engine::Bytes&>("user"));
    Connection->OnOtherUserJoinedRoom(Reporter<int>("came"));
    Connection->OnOtherUserLeftRoom(Reporter<int>("went"));
    Connection->OnLocalUserLeftRoom(Reporter<int>("left"));
    std::atomic<int> direct = 0;
    Connection->OnLocalUserJoinRoom([&] {
        EXPECT_FALSE(IsMainThread());
        ++direct;
    });

    Connection->Connect(Reporter("joined"), Reporter("not joined")).Then([this] {
        Reports.Write("connected");
    });
    // The report about leaving names the user's own id, not the room's.
    EXPECT_THAT(Await(Reports, 8),
        ElementsAre("connected", "joined", "room 1", "user 2", "came 5", "went 5", "left 17", "not joined"));
    EXPECT_EQ(Connection->RoomUserId(), 17);
    EXPECT_EQ(direct, 2);
}

TEST_F(GravelwingServerTest, AFailedConnectionReportsItsReason) {
    Server.SetConnectHandler([](User& user) { user.Send(Wire::ConnectionFailed(2)); });
    Connection->RegisterForDisconnection(Reporter("disconnected"));
    try {
        Await(Connection->Connect(Reporter("joined"), Reporter("not joined")));
        FAIL();
    } catch (const ConnectionFailedException& failure) {
        EXPECT_EQ(failure.FailureReason, ConnectionFailureReason::AuthenticationFailedNoCredential);
    }

    const RefusingPort refusing;
    const auto unreachable = Engine::Make<GravelwingServer>("127.0.0.1", refusing.Number, 0);
    const Task<> connecting = unreachable->Connect(Reporter("joined"), Reporter("not joined"));
    ASSERT_TRUE(connecting.HasFailed());
    EXPECT_EQ(Engine::MessageOf(connecting.Failure()), "Connection failed: NoConnection");
    Turn(1, 3);
    EXPECT_THAT(Reports.Entries(), IsEmpty());
}

TEST_F(GravelwingServerTest, EveryDisconnectIsReported) {
    Connection->RegisterForDisconnection(Reporter("disconnected"));
    Connect();
    Peer().Disconnect();
    Await(Reports, 2);
    Connection->Disconnect();
    EXPECT_EQ(Reports.Entries().size(), 2u) << "never inside the call";
    EXPECT_THAT(Await(Reports, 3), ElementsAre("joined", "disconnected", "disconnected"));
}

TEST_F(GravelwingServerTest, AServerThatFallsSilentIsGivenUpOnce) {
    Connection->RegisterForDisconnection(Reporter("disconnected"));
    // Its answers take real time, so the clock waits for each of them.
    Server.SetPingHandler([](User& user) {
        user.Send(Wire::Pong());
        user.Send(Wire::Event("answered", ""));
    });
    int answers = 0;
    Connection->OnMessage("answered", [&answers](const Engine::Bytes&) { ++answers; });
    Connect();
    for (int second = 1; second <= 200; ++second) {
        Turn(1);
        TurnUntil([&] { return answers == second; });
    }
    EXPECT_EQ(Reports.Entries().size(), 1u) << "it answers";
    Server.SetPingHandler([](User&) {});
    Turn(1, 115);
    EXPECT_EQ(Reports.Entries().size(), 1u);
    Turn(1, 10);
    Await(Reports, 2);
    Turn(1, 20);
    EXPECT_THAT(Reports.Entries(), ElementsAre("joined", "disconnected"));
    TurnUntil([this] { return Server.UsersIn(Room).empty(); });
}

TEST_F(GravelwingServerTest, EventsGoToTheirScope) {
    for (const char* key : {"e", "r", "login"}) {
        Server.On(key, [this](const ReceivedEvent& event) {
            Received.Write(Format("{0}{1} {2} {3}", event.Key, event.Payload,
                event.IsRoomEvent ? "room" : "user", event.IsReliable ? "stream" : "datagram"));
        });
    }
    Connect();
    Connection->SendMessage("e", BytesOf("1"), Delivery::Reliable);
    Connection->Login("id", "token", "", "1.0");
    Await(Received, 2);
    Connection->SendRoomMessage("r", BytesOf("2"), Delivery::Unreliable);
    EXPECT_THAT(Await(Received, 3), ElementsAre("e1 user stream", "login user stream", "r2 room datagram"));
}

struct Listening : Engine::Counted {
    void OnMessage(const Engine::Bytes&) { ++MessageCount; }

    int MessageCount = 0;
};

TEST_F(GravelwingServerTest, ACallbackEndsWithTheObjectItBelongsTo) {
    auto listening = Engine::Make<Listening>();
    const Engine::Handle<Listening> observed = listening;
    Connection->OnRoomMessage("r", {listening.Get(), &Listening::OnMessage});
    Connection->OnRoomMessage("r", Reporter<const Engine::Bytes&>("heard"));
    Connect();
    Peer().Send(Wire::RoomEvent("r", ""));
    Await(Reports, 2);
    EXPECT_EQ(listening->MessageCount, 1);
    listening = nullptr;
    Turn();
    EXPECT_FALSE(observed);
    Peer().Send(Wire::RoomEvent("r", ""));
    Await(Reports, 3);
}

TEST_F(GravelwingServerTest, TheServerTypeFollowsFromTheAllocation) {
    using Type = IServer::ServerType;
    EXPECT_EQ(GravelwingServer::ParseServerType("activity", ""), Type::PrivateServer);
    EXPECT_EQ(GravelwingServer::ParseServerType("activity", {}), Type::RegularActivity);
    EXPECT_EQ(GravelwingServer::ParseServerType("Activity", "me"), Type::Default);
    EXPECT_EQ(GravelwingServer::ParseServerType({}, "me"), Type::Default);
    EXPECT_EQ(Connection->GameServerType(), Type::Default);
}

TEST_F(GravelwingServerTest, VariablesHaveTheTypesOfTheGame) {
    Connect();
    auto subscription = Connection->OnRoomVariableChange<int>("score", Reporter<int, const int&>("score"));
    Connection->SetRoomVariable("hat", "red");
    Connection->SetVariable("levels", std::vector{1, 2});
    EXPECT_EQ(Connection->GetRoomStrVariable("hat"), "red");
    EXPECT_EQ(Connection->GetRoomStrVariable(Connection->RoomUserId(), "hat"), "red");
    EXPECT_EQ(Connection->GetStrVariable(Connection->RoomUserId(), "hat"), "");
    EXPECT_THAT(Connection->GetVariable<std::vector<int>>("levels"), ElementsAre(1, 2));
    EXPECT_EQ(Connection->GetRoomVariable<int>("score"), 0);

    Peer().Send(Wire::RoomEvent("gwulv", Wire::Number(5) + Wire::Frame("score") + "\x02" + Wire::Number(9)));
    EXPECT_EQ(Await(Reports, 2).back(), "score 5 9");
    EXPECT_EQ(Connection->GetRoomVariable<int>("score", 5), 9);
    subscription.Dispose();

    EXPECT_EQ(Connection->GetVariable<double>("speed"), 0);
    EXPECT_TRUE(HasLogged(LogLevel::Error, "Tried to get variable of invalid type: speed"));
    const auto messageOf = [](auto&& action) {
        try {
            action();
        } catch (const Engine::Error& error) {
            return std::string(error.what());
        }
        return ""s;
    };
    EXPECT_EQ(
        messageOf([&] { Connection->SetVariable("speed", 1.5); }), "type of variable speedis not supported");
    EXPECT_EQ(messageOf([&] { Connection->OnVariableChange<double>("speed", {}); }),
        "Cannot handle variable of type double");
}

// The server only records requests. The test sends the answers.
class RequestTest : public GravelwingServerTest {
protected:
    RequestTest() {
        Server.On("ni", [this](const ReceivedEvent& event) { Received.Write(std::string(event.Payload)); });
        Connect();
    }

    Task<CheckNicknameResponse> RequestNickname(
        const std::string& nickname, Engine::CancellationToken token = {}) {
        CheckNicknameRequest request;
        request.set_nickname(nickname);
        request.mutable_header()->set_id(-1);
        return Connection->SendRoomRequest<CheckNicknameResponse>("ni", request, std::move(token));
    }

    // Waits for this many requests, and returns the latest one.
    CheckNicknameRequest AwaitRequest(std::size_t count) {
        CheckNicknameRequest request;
        EXPECT_TRUE(request.ParseFromString(Await(Received, count).at(count - 1)));
        return request;
    }

    static CheckNicknameResponse Reply(
        int id, Generated::NicknameStatus status, const std::string& error = "") {
        CheckNicknameResponse reply;
        reply.mutable_header()->set_id(id);
        reply.mutable_header()->set_errormessage(error);
        reply.set_status(status);
        return reply;
    }

    void Answer(const CheckNicknameResponse& reply) {
        Peer().Send(Wire::RoomEvent("ni", reply.SerializeAsString()));
    }
};

constexpr Generated::NicknameStatus First = Generated::NicknameStatus(1);
constexpr Generated::NicknameStatus Second = Generated::NicknameStatus(2);

TEST_F(RequestTest, EachReplyFindsItsRequest) {
    const Task<CheckNicknameResponse> one = RequestNickname("one");
    const Task<CheckNicknameResponse> two = RequestNickname("two");
    const int idOfOne = AwaitRequest(1).header().id();
    const int idOfTwo = AwaitRequest(2).header().id();
    EXPECT_GE(idOfOne, 0) << "not what the caller had put there";
    EXPECT_EQ(AwaitRequest(2).nickname(), "two");

    Answer(Reply(idOfTwo, Second));
    EXPECT_EQ(Await(two).status(), Second);
    EXPECT_FALSE(one.IsCompleted());
    // A reply may also come outside the room's scope.
    Peer().Send(Wire::Event("ni", Reply(idOfOne, First).SerializeAsString()));
    EXPECT_EQ(Await(one).status(), First);
}

TEST_F(RequestTest, ARefusalCarriesTheWholeReply) {
    const Task<CheckNicknameResponse> task = RequestNickname("taken");
    Answer(Reply(AwaitRequest(1).header().id(), Second, "nickname.taken"));
    try {
        Await(task);
        FAIL();
    } catch (const ResponseException<CheckNicknameResponse>& refusal) {
        EXPECT_STREQ(refusal.what(), "nickname.taken");
        EXPECT_EQ(refusal.Response().status(), Second);
    }
}

TEST_F(RequestTest, ARequestNeverTakesTheIdOfAPendingOne) {
    Engine::Random::Shared() = Engine::Random(1);
    const Task<CheckNicknameResponse> one = RequestNickname("one");
    Engine::Random::Shared() = Engine::Random(1);
    const Task<CheckNicknameResponse> two = RequestNickname("two");
    Answer(Reply(AwaitRequest(2).header().id(), Second));
    EXPECT_EQ(Await(two).status(), Second);
    Answer(Reply(AwaitRequest(1).header().id(), First));
    EXPECT_EQ(Await(one).status(), First);
}

TEST_F(RequestTest, CancellingEndsOnlyTheWait) {
    const Engine::CancellationSource cancellation;
    const Task<CheckNicknameResponse> task = RequestNickname("one", cancellation.Token());
    cancellation.Cancel();
    EXPECT_TRUE(task.IsCancelled());
    EXPECT_TRUE(RequestNickname("two", cancellation.Token()).IsCancelled());

    Answer(Reply(AwaitRequest(1).header().id(), First));
    Answer(Reply(AwaitRequest(2).header().id(), First));
    Answer(Reply(12345, First));
    AwaitLog(LogLevel::Error, "Received a response to ni with id 12345, but there was no pending request");
    EXPECT_EQ(Logged(LogLevel::Error).size(), 1u) << "the late replies were expected";
}

// Waits like a feature of the game, which holds the connection meanwhile.
Task<> HoldWhileAsking(Ref<GravelwingServer> connection) {
    co_await connection->SendRoomRequest<CheckNicknameResponse>("ni", CheckNicknameRequest());
}

TEST_F(RequestTest, TheEndOfTheConnectionCancelsRequestsLastAndReleasesIt) {
    Connection->RegisterForDisconnection(Reporter("disconnected"));
    const Task<> asking = HoldWhileAsking(Connection);
    asking.Then([&] { Reports.Write(asking.IsCancelled() ? "cancelled" : "answered"); });
    AwaitRequest(1);
    Peer().Disconnect();
    EXPECT_THAT(Await(Reports, 3), ElementsAre("joined", "disconnected", "cancelled"));
    EXPECT_TRUE(RequestNickname("too late").IsCancelled());
    const Engine::Handle<GravelwingServer> connection = Connection;
    Connection = nullptr;
    Turn(0, 2);
    EXPECT_FALSE(connection);
}

TEST_F(RequestTest, AnUnreadableReplyLeavesTheRequestPending) {
    const Task<CheckNicknameResponse> task = RequestNickname("one");
    const int id = AwaitRequest(1).header().id();
    Peer().Send(Wire::RoomEvent("ni", "\x0A\x63"));
    Peer().Send(Wire::RoomEvent("ni", ""));
    Answer(Reply(id, First));
    EXPECT_EQ(Await(task).status(), First);
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 2u);
}

TEST_F(RequestTest, ARequestNeedsAHeader) {
    // This message has the header of a reply.
    const Task<CheckNicknameResponse> task =
        Connection->SendRoomRequest<CheckNicknameResponse>("ni", CheckNicknameResponse());
    ASSERT_TRUE(task.HasFailed());
    EXPECT_EQ(Engine::MessageOf(task.Failure()), "Cannot find a header");
    EXPECT_THROW((void)RequestNickname("one"), Engine::CastError) << "a key serves one type";
    EXPECT_THAT(Received.Entries(), IsEmpty());
}

TEST_F(GravelwingServerTest, TheLocalServerAnswersRequestsFromItsTable) {
    Server.OnRequest<CheckNicknameRequest, CheckNicknameResponse>(
        "ni", [](User&, const CheckNicknameRequest& request, CheckNicknameResponse& response) {
            response.set_status(request.nickname() == "taken" ? Second : First);
        });
    Connect();
    CheckNicknameRequest request;
    request.set_nickname("taken");
    EXPECT_EQ(Await(Connection->SendRequest<CheckNicknameResponse>("ni", request)).status(), Second);
}

}

#include "session/connection/ConnectionController.h"
#include "protocol/login.pb.h"
#include "session/analytics/AnalyticsSdkManager.h"
#include "session/connection/AccountAuthenticationException.h"
#include "session/connection/AccountStrategies.h"
#include "session/KnownPlayer.h"
#include "session/SessionTest.h"
#include "support/HttpServer.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Connection;
using LocalServer::User;
using Server::Generated::LoginRequest;
using Server::Generated::LoginResponse;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;
using Utils::ServiceLocator;

using ConnectionControllerTest = SessionTest;

TEST_F(ConnectionControllerTest, AGuestIsRecognizedAgainAndCanRegister) {
    EXPECT_FALSE(Controller->Session());
    EXPECT_EQ(Controller->UserLoginType(), LoginType::Anonymous);
    EXPECT_EQ(Await(Controller->GetEmail()), std::nullopt);
    SignUp();
    const auto guest = Controller->Session()->UserId;
    EXPECT_EQ(StoredLoginType(), 0);
    EXPECT_EQ(FailureOf(Controller->SignIn(Make<AnonymousStrategy>("test"))), "Already signed in");
    EXPECT_EQ(FailureOf(Controller->CreateAccount(Make<AnonymousStrategy>("test"))),
        "Cannot create account while signed in");
    EXPECT_THROW(Await(Controller->SignIn(nullptr)), ArgumentNullError);

    Begin();
    ASSERT_TRUE(Controller->Session());
    EXPECT_EQ(Controller->Session()->UserId, guest);
    EXPECT_EQ(Requests("GET /v1/users/identities"), 1u);
    EXPECT_EQ(Await(Controller->GetEmail()), "");
    const Ref<UserSession> session = Controller->Session();
    Await(Controller->RegisterAnonymousAccount("ann@example.com", "right"));
    EXPECT_EQ(Controller->Session(), session);
    EXPECT_EQ(Await(Controller->GetEmail()), "ann@example.com");
    EXPECT_EQ(StoredLoginType(), 1);

    int signOuts = 0;
    Controller->SessionChanged().Subscribe([&](const Ref<UserSession>& changed) { signOuts += !changed; });
    Await(Controller->SignOut());
    EXPECT_EQ(signOuts, 1);
    EXPECT_EQ(StoredLoginType(), 1);
    EXPECT_THAT(FailureOf(Controller->AddCredential("bob@example.com", "right")), Not(IsEmpty()));

    Begin();
    EXPECT_FALSE(Controller->Session());
    EXPECT_EQ(FailureOf(Controller->SignIn(Make<EmailPasswordStrategy>("test", "ann@example.com", "wrong"))),
        "WRONG_CREDENTIALS: The email or password is incorrect");
    EXPECT_FALSE(Controller->Session());
    Await(Controller->SignIn(Make<EmailPasswordStrategy>("test", "ann@example.com", "right")));
    EXPECT_EQ(Controller->Session()->UserId, guest);
    for (const char* blank : {"", " "}) {
        EXPECT_THROW(Make<EmailPasswordStrategy>("test", "ann@example.com", blank), InvalidOperationError);
        EXPECT_THROW(Make<EmailPasswordStrategy>("test", blank, "right"), InvalidOperationError);
    }
}

TEST_F(ConnectionControllerTest, AnotherAccountReplacesTheGuestOnlyIfItsSignInWorks) {
    Await(Controller->CreateAccount(Make<EmailPasswordStrategy>("test", "ann@example.com", "right")));
    const auto ann = Controller->Session()->UserId;
    Await(Controller->SignOut());
    SignUp();
    const Ref<UserSession> guest = Controller->Session();
    const std::string token = Await(Controller->Hurlon()->GetAuthToken(false));
    EXPECT_THROW(
        Await(Controller->SwitchAccount(Make<EmailPasswordStrategy>("test", "ann@example.com", "wrong"))),
        AccountAuthenticationException);
    EXPECT_EQ(Controller->Session(), guest);
    EXPECT_EQ(Await(Controller->Hurlon()->GetAuthToken(false)), token);
    Await(Controller->SwitchAccount(Make<EmailPasswordStrategy>("test", "ann@example.com", "right")));
    EXPECT_EQ(Controller->Session()->UserId, ann);
    EXPECT_EQ(StoredLoginType(), 1);
}

TEST_F(ConnectionControllerTest, TheSessionIsRenewedUnlessThePlayerHasLeft) {
    constexpr double Period = 2700;
    const Task<> refreshing = Controller->StartRefreshTask();
    Turn(Period);
    EXPECT_EQ(Requests("POST /v1/users/sessions"), 0u) << "nobody is signed in";
    SignUp();
    const Ref<UserSession> first = Controller->Session();
    Turn(Period - 1);
    EXPECT_EQ(Controller->Session(), first);
    Turn(1);
    TurnUntil([&] { return Controller->Session() != first; });
    EXPECT_EQ(Controller->Session()->UserId, first->UserId);

    // The player signs out while the next renewal is under way.
    const std::size_t renewals = Requests("POST /v1/users/sessions");
    Turn(Period);
    const Task<> leaving = Controller->SignOut();
    TurnUntil([&] { return Requests("POST /v1/users/sessions") > renewals && !Game.HasOutsideWork(); });
    Turn();
    EXPECT_TRUE(leaving.IsCompleted());
    EXPECT_FALSE(Controller->Session());

    Controller->StopRefreshTask();
    Turn();
    EXPECT_TRUE(refreshing.IsCancelled());
}

TEST_F(ConnectionControllerTest, ALateSignOutDoesNotAffectTheNextPlayer) {
    SignUp();
    Await(Controller->Connect(NewServer()));
    const Task<> first = Controller->SignOut();
    const Task<> second = Controller->SignOut();
    EXPECT_TRUE(second.IsCompleted()) << "the connection is the first one's to end";
    Await(Controller->SignIn(Make<KnownPlayer>("next")));
    Await(first);
    ASSERT_TRUE(Controller->Session());
    EXPECT_EQ(Controller->Session()->UserId.ToString(), "next");
}

TEST_F(ConnectionControllerTest, OnlyOneAccountIsMadeAtATime) {
    const auto strategy = Make<AnonymousStrategy>("test");
    const Task<> first = Controller->CreateAccount(strategy);
    const Task<> second = Controller->CreateAccount(strategy);
    Await(first);
    const Ref<UserSession> session = Controller->Session();
    Await(second);
    EXPECT_EQ(Controller->Session(), session);
    EXPECT_EQ(Requests("POST /v1/identity/anonymous/sign-up"), 1u);
    Await(Controller->SignOut());

    // A player who signs in while an account is being made keeps the account signed in with.
    const Task<> unwanted = Controller->CreateAccount(strategy);
    Await(Controller->SignIn(Make<KnownPlayer>("ann")));
    EXPECT_TRUE(unwanted.HasSucceeded());
    EXPECT_EQ(Controller->Session()->UserId.ToString(), "ann");
}

TEST_F(ConnectionControllerTest, TheNextPlayerDoesNotGetTheAddressOfOneWhoHasSignedOut) {
    SignUp();
    const Ref<UserSession> next = Controller->Session();
    const std::string token = Await(Controller->Hurlon()->GetAuthToken(false));
    Await(Controller->SignOut());

    SignUp();
    const Task<> registering = Controller->RegisterAnonymousAccount("ann@example.com", "right");
    Await(Controller->SignOut());
    Await(Controller->SignIn(Make<KnownPlayer>(next)));
    Controller->Hurlon()->StoreAuthToken(token);
    TurnUntil([&] { return registering.IsCompleted() && !Game.HasOutsideWork(); });
    EXPECT_EQ(Await(Controller->GetEmail()), "");
    EXPECT_EQ(StoredLoginType(), 0);
}

TEST_F(ConnectionControllerTest, ASignOutIsNotUndoneByTheAnswerToASignUp) {
    const Task<> signingUp = Controller->CreateAccount(Make<AnonymousStrategy>("test"));
    Await(Controller->SignOut());
    TurnUntil([&] { return signingUp.IsCompleted(); });
    EXPECT_TRUE(signingUp.IsCancelled());
    EXPECT_FALSE(Controller->Session());
    EXPECT_EQ(Await(Controller->Hurlon()->GetAuthToken(false)), "");
    SignUp();
    EXPECT_TRUE(Controller->Session());
}

TEST_F(ConnectionControllerTest, TheAnalyticsGetThePlayersId) {
    const auto analytics = Analytics::AnalyticsSdkManager::Instance();
    Await(analytics->Initialize());
    SignUp();
    EXPECT_THAT(ReadTextFile(DataFolder() + "/analytics-sdk.log"),
        HasSubstr(Controller->Session()->UserId.ToString()));
}

TEST_F(ConnectionControllerTest, TheLobbyLeadsToAServer) {
    SetLobby(Lobby.Url());
    EXPECT_EQ(FailureOf(Controller->AllocateAndConnectPlayer({})), "No Hurlon session found");
    SignUp();
    Await(Controller->AllocateAndConnectPlayer({}));
    EXPECT_EQ(Changes, "+");
    EXPECT_EQ(FailureOf(Controller->AllocateAndConnectPlayer({})), "Already connected to a server");
    // From a private server, the lobby leads back to a public one.
    Await(Controller->Connect(NewServer("activity")));
    EXPECT_EQ(Controller->CurrentServerType(), Server::IServer::ServerType::RegularActivity);
    Await(Controller->AllocateAndConnectPlayer({}));
    EXPECT_EQ(Controller->CurrentServerType(), Server::IServer::ServerType::Default);
    EXPECT_EQ(Changes, "+++");
    Await(Controller->Disconnect());
    Await(Controller->Disconnect());
    EXPECT_EQ(Changes, "+++-");
}

TEST_F(ConnectionControllerTest, NobodyIsConnectedAfterHeHasSignedOut) {
    SetLobby(Lobby.Url());
    for (const bool isConnected : {false, true}) {
        SignUp();
        if (isConnected)
            Await(Controller->Connect(NewServer("activity")));
        const Task<> entering = Controller->AllocateAndConnectPlayer({});
        Await(Controller->SignOut());
        TurnUntil([&] { return entering.IsCompleted(); });
        EXPECT_TRUE(entering.IsCancelled());
        EXPECT_EQ(Changes, isConnected ? "+-" : "");
    }
}

TEST_F(ConnectionControllerTest, ALobbyThatRefusedAPlayerIsNotAskedAgainAfterHeHasSignedOut) {
    HttpServer lobby;
    lobby.On("POST", "/lobby/allocation", [](const auto&, httplib::Response& response) {
        response.set_content(R"({"failureReason": "NO_AVAILABLE_SLOT"})", "application/json");
    });
    SetLobby(lobby.Url());
    SignUp();
    const Task<> entering = Controller->AllocateAndConnectPlayer({});
    TurnUntil([&] { return lobby.Requests().size() == 1 && !Game.HasOutsideWork(); });
    Await(Controller->SignOut());
    Turn();
    EXPECT_TRUE(entering.IsCancelled());
    SignUp();
    Turn(1, 3);
    EXPECT_EQ(lobby.Requests().size(), 1u);
}

TEST_F(ConnectionControllerTest, AFullLobbyIsAskedSixTimes) {
    HttpServer lobby;
    lobby.On("POST", "/lobby/allocation", [](const auto&, httplib::Response& response) {
        response.set_content(R"({"failureReason": "NO_AVAILABLE_SLOT"})", "application/json");
    });
    SetLobby(lobby.Url());
    SignUp();
    const Task<> entering = Controller->AllocateAndConnectPlayer({});
    std::vector<double> times;
    TurnUntil(
        [&] {
            if (lobby.Requests().size() > times.size())
                times.push_back(Clock::Time());
            return entering.IsCompleted();
        },
        0.5);
    const double start = times.front();
    EXPECT_THAT(times, ElementsAre(start, start + 2, start + 5, start + 9, start + 14, start + 23));
    EXPECT_THAT(MessageOf(entering.Failure()), StartsWith("NO_AVAILABLE_SLOT"));
    EXPECT_EQ(Changes, "");
}

TEST_F(ConnectionControllerTest, ARefusedTokenIsReplacedBeforeTheNextTry) {
    SetLobby(Lobby.Url());
    SignUp();
    const Ref<UserSession> stale = Controller->Session();
    const auto outdated = Make<UserSession>(stale->UserId, "", "", "outdated", "");
    Await(Controller->SwitchAccount(Make<KnownPlayer>(outdated)));
    Await(Controller->AllocateAndConnectPlayer({}), 0.5);
    EXPECT_NE(Controller->Session(), outdated);
    EXPECT_EQ(Controller->Session()->UserId, stale->UserId);
    EXPECT_EQ(Changes, "+");
}

TEST_F(ConnectionControllerTest, ARefusedLoginEndsTheConnection) {
    SignUp();
    GameServer.OnRequest<LoginRequest, LoginResponse>("l",
        [](User&, const auto&, auto& response) { response.mutable_header()->set_errormessage("BANNED"); });
    const Ref<Server::IServer> server = NewServer();
    EXPECT_EQ(FailureOf(Controller->Connect(server)), "BANNED");
    EXPECT_EQ(Changes, "+-");
    TurnUntil([&] { return !GameServer.UserOf(server->RoomUserId()).IsConnected(); });
}

}

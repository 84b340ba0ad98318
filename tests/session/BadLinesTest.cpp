#include "engine/net/TimeLimits.h"
#include "engine/tasks/Waits.h"
#include "session/connection/AccountStrategies.h"
#include "session/SessionTest.h"
#include "support/BadLine.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Connection;
using enum BadLine::Fault;

// A player who enters the world over connections that can fail at any step.
class BadLinesTest : public SessionTest {
protected:
    struct Case {
        BadLine& Line;
        // How many messages the server sends on this line until the player is in the world.
        int Steps;
    };

    BadLinesTest() {
        SetLobby(LobbyLine.Url());
        Restart();
    }

    static int PortOf(const std::string& url) { return std::stoi(url.substr(url.rfind(':') + 1)); }

    // Starts the game again. Returns whether its account client could start.
    bool Restart() {
        const auto creation = ConnectionController::Create(
            Make<Hurlon>(Application.Key, Application.Secret, true, AccountsLine.Url()));
        TurnUntil([&] { return creation.IsCompleted(); }, SecondsPerFrame);
        if (creation.Failure())
            return false;
        Changes.clear();
        Use(creation.Get());
        return true;
    }

    // Waits until the task has ended. Returns whether it succeeded.
    bool Ends(const Task<>& task, double secondsPerFrame = SecondsPerFrame) {
        TurnUntil([&] { return task.IsCompleted(); }, secondsPerFrame);
        return task.IsCompleted() && !task.Failure();
    }

    static Task<> EnterWith(Ref<ConnectionController> controller) {
        if (!controller->Session())
            co_await controller->CreateAccount(Make<AnonymousStrategy>("test"));
        co_await controller->AllocateAndConnectPlayer({});
    }

    Task<> Enter() const { return EnterWith(Controller); }

    static void Break(BadLine& line, BadLine::Fault fault, int goodMessages) {
        // With a working line, the time limits stay as they are.
        Part<TimeLimits>().Factor = fault == Echo ? 1 : 0.01;
        line.Break(fault, goodMessages);
    }

    // Once a line works again, a fault that it had must not keep the player from entering.
    void ExpectFreshStart(BadLine& line) {
        line.Mend();
        Part<TimeLimits>().Factor = 1;
        EXPECT_TRUE(Ends(Controller->Disconnect()));
        EXPECT_FALSE(Controller->Connection());
        EXPECT_EQ(std::ranges::count(Changes, '+'), std::ranges::count(Changes, '-'));
        TurnUntil([&] { return GameLine.Connections() == 0; }, SecondsPerFrame);
        // The servers' answers take real time, which must not end the login.
        EXPECT_TRUE(Ends(Enter(), 0));
        EXPECT_EQ(GameServer.UsersIn(LocalServer::GameWorld::MainRoom).size(), 1u);
        EXPECT_TRUE(Ends(Controller->SignOut()));
    }

    static constexpr double SecondsPerFrame = 0.25;
    static constexpr std::array Faults = {HangUp, Silence, Delay, Echo, Refusal, Rubbish};

    BadLine AccountsLine{PortOf(Server->Url()), BadLine::Protocol::Http};
    BadLine GameLine{GameServer.TcpPort(), BadLine::Protocol::Game};
    const LocalServer::LobbyServer FarLobby{*Server, ProtocolVersion, {.TcpPort = GameLine.Port()}};
    BadLine LobbyLine{PortOf(FarLobby.Url()), BadLine::Protocol::Http};
    const std::array<Case, 3> Cases = {{{AccountsLine, 3}, {LobbyLine, 1}, {GameLine, 3}}};
};

TEST_F(BadLinesTest, EachAttemptEndsInTheWorldOrBeforeIt) {
    for (const auto& [line, steps] : Cases) {
        for (const BadLine::Fault fault : Faults) {
            for (int step = 0; step < steps && !HasFailure(); ++step) {
                SCOPED_TRACE(testing::Message() << "line of " << steps << " steps, fault "
                                                << static_cast<int>(fault) << ", step " << step);
                Break(line, fault, step);
                EXPECT_EQ(Ends(Enter(), fault == Echo ? 0 : SecondsPerFrame), fault == Echo);
                EXPECT_EQ(static_cast<bool>(Controller->Connection()), fault == Echo);
                ExpectFreshStart(line);
            }
        }
    }
}

TEST_F(BadLinesTest, SigningOutEndsAnAttemptAtOnce) {
    for (const auto& [line, steps] : Cases) {
        for (int step = 0; step < steps && !HasFailure(); ++step) {
            const int before = line.Messages();
            line.Break(Delay, step);
            const Task<> entering = Enter();
            TurnUntil([&] { return line.Messages() > before + step; });
            EXPECT_TRUE(Ends(Controller->SignOut()));
            line.Mend();
            EXPECT_FALSE(Ends(entering));
            EXPECT_FALSE(Controller->Session());
            ExpectFreshStart(line);
        }
    }
}

TEST_F(BadLinesTest, ARegistrationThatFailedHalfwayCanBeRepeated) {
    const auto begin = [this] {
        ASSERT_TRUE(Ends(Controller->CreateAccount(Make<AnonymousStrategy>("test")), 0));
    };
    const auto registerWith = [this](const std::string& email) {
        return Controller->RegisterAnonymousAccount(email, "right");
    };
    // The server does the step whose answer is lost.
    for (int step = 0; step < 2; ++step) {
        for (const bool isRestarted : {false, true}) {
            begin();
            const std::string email = fmt::format("ann{}{}@example.com", step, isRestarted);
            AccountsLine.Break(Refusal, step);
            EXPECT_FALSE(Ends(registerWith(email), 0));
            AccountsLine.Mend();
            if (isRestarted)
                ASSERT_TRUE(Restart());
            EXPECT_TRUE(Ends(registerWith(email), 0)) << email;
            EXPECT_EQ(Await(Controller->GetEmail()), email);
            ASSERT_TRUE(Ends(Controller->SignOut()));
        }
    }
    begin();
    const Task<> first = registerWith("bob@example.com");
    EXPECT_TRUE(Ends(registerWith("bob@example.com"), 0)) << "He has not waited for the answer.";
    EXPECT_TRUE(Ends(first, 0));
    ASSERT_TRUE(Ends(Controller->SignOut()));
    begin();
    EXPECT_FALSE(Ends(registerWith("bob@example.com"), 0)) << "It belongs to another account.";
}

TEST_F(BadLinesTest, TheGameStartsAsSoonAsTheAccountsServerAnswersProperly) {
    ASSERT_TRUE(Ends(Enter(), 0));
    const auto player = Controller->Session()->UserId;
    ASSERT_TRUE(Ends(Controller->Disconnect()));
    for (const BadLine::Fault fault : Faults) {
        for (int step = 0; step < 3; ++step) {
            Break(AccountsLine, fault, step);
            Restart();
            AccountsLine.Mend();
            Part<TimeLimits>().Factor = 1;
            ASSERT_TRUE(Restart());
            ASSERT_TRUE(Controller->Session());
            EXPECT_EQ(Controller->Session()->UserId, player);
        }
    }
}

}

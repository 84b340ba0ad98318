#include "engine/tasks/Waits.h"
#include "session/connection/AccountStrategies.h"
#include "session/SessionTest.h"
#include "support/BadLine.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Connection;

// A player on his way into the world, over lines that may break at any step.
class BadLinesTest : public SessionTest {
protected:
    BadLinesTest() { SetLobby(UrlOf(LobbyLine)); }

    static int PortOf(const std::string& url) { return std::stoi(url.substr(url.rfind(':') + 1)); }

    static std::string UrlOf(const BadLine& line) {
        return "http://127.0.0.1:" + std::to_string(line.Port());
    }

    // Whether the task ends well. It must end.
    bool Ends(const Task<>& task) {
        constexpr double SecondsPerFrame = 0.05;
        TurnUntil([&] { return task.IsCompleted(); }, SecondsPerFrame);
        return task.IsCompleted() && !task.Failure();
    }

    // Starts the game anew; as long as the accounts cannot be reached, it tries again.
    void Restart() {
        while (true) {
            const auto creation = ConnectionController::Create(
                Make<Hurlon>(Application.Key, Application.Secret, true, UrlOf(AccountsLine)));
            TurnUntil([&] { return creation.IsCompleted(); });
            if (creation.Failure())
                continue;
            Use(creation.Get());
            return;
        }
    }

    // Whether he gets into the world.
    bool Enter() {
        if (!Controller->Session() && !Ends(Controller->CreateAccount(Make<AnonymousStrategy>("test"))))
            return false;
        return Ends(Controller->AllocateAndConnectPlayer({}));
    }

    // The same for one who changes his mind after so many frames.
    void EnterAndSignOut(unsigned frames) {
        if (!Controller->Session() && !Ends(Controller->CreateAccount(Make<AnonymousStrategy>("test"))))
            return;
        const Task<> entering = Controller->AllocateAndConnectPlayer({});
        for (unsigned frame = 0; frame < frames; ++frame) {
            Game.WaitForPostedWork(0.001);
            Turn(0.01);
        }
        EXPECT_TRUE(Ends(Controller->SignOut()));
        Ends(entering);
        EXPECT_FALSE(Controller->Session());
        EXPECT_FALSE(Controller->Connection());
    }

    void SetSeed(std::optional<unsigned> seed) {
        for (BadLine* line : {&AccountsLine, &LobbyLine, &GameLine})
            line->SetSeed(seed ? std::optional((*seed)++) : std::nullopt);
    }

    BadLine AccountsLine{PortOf(Server->Url()), 15};
    BadLine GameLine{GameServer.TcpPort(), 60};
    const LocalServer::LobbyServer FarLobby{*Server, ProtocolVersion, {.TcpPort = GameLine.Port()}};
    BadLine LobbyLine{PortOf(FarLobby.Url()), 30};
};

TEST_F(BadLinesTest, EverySessionEndsInTheWorldOrBeforeIt) {
    constexpr unsigned Sessions = 40;
    unsigned entered = 0;
    for (unsigned session = 0; session < Sessions && !HasFailure(); ++session) {
        SCOPED_TRACE(session);
        Changes.clear();
        SetSeed(10 * session);
        Restart();
        if (session % 4 == 3) {
            EnterAndSignOut(session);
        } else {
            const bool isInside = Enter();
            entered += isInside;
            // The line may have broken since.
            EXPECT_TRUE(isInside || !Controller->Connection());
        }

        // Nothing of it stands in the way once the lines are good.
        SetSeed({});
        EXPECT_TRUE(Ends(Controller->Disconnect()));
        EXPECT_FALSE(Controller->Connection());
        EXPECT_EQ(std::ranges::count(Changes, '+'), std::ranges::count(Changes, '-'));
        TurnUntil([&] { return GameServer.UsersIn(LocalServer::GameWorld::MainRoom).empty(); });
        EXPECT_TRUE(Enter());
        EXPECT_EQ(GameServer.UsersIn(LocalServer::GameWorld::MainRoom).size(), 1u);
        // Every other time, the next session begins with a player whom the device remembers.
        EXPECT_TRUE(Ends(session % 2 == 0 ? Controller->SignOut() : Controller->Disconnect()));
    }
    EXPECT_GT(entered, Sessions / 4);
    EXPECT_LT(entered, Sessions * 3 / 4);
}

}

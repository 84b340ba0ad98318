#include "boot/GameTest.h"

#include "boot/connection/AccountHelper.h"
#include "content/screens/Screens.h"
#include "engine/graphics/Environment.h"
#include "flow/rooms/RoomChangeService.h"
#include "session/connection/AccountStrategies.h"
#include "session/features/KeepAliveFeature.h"
#include "session/players/IPlayerService.h"
#include "support/BadLine.h"
#include "world/entities/components/AvatarComponent.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::EntitySystem;
using Entities::Components::AvatarComponent;
using RoomChange::RoomChangeService;
using RoomChange::RoomType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Utils::ServiceLocator;

class WayIntoTheWorldTest : public GameTest {
protected:
    WayIntoTheWorldTest() { UseBackend(); }

    // What the others call the player, once he is in the room.
    std::string Nickname() {
        const auto find = []() -> std::string {
            const auto ids = ServiceLocator::Get<PlayerSystem::IPlayerService>()->TryGetIds(
                Controller().Connection()->LocalPlayerId());
            const auto actor = ids ? ServiceLocator::Get<EntitySystem>()->TryGet(ids->Entity) : nullptr;
            const auto avatar = actor ? actor->GetComponent<AvatarComponent>() : nullptr;
            return avatar ? avatar->Profile()->Nickname() : "";
        };
        TurnUntil([&] { return !find().empty(); }, SecondsPerFrame);
        return find();
    }
};

TEST_F(WayIntoTheWorldTest, ANewPlayerGetsThereAndIsKnownAgain) {
    Begin();
    EXPECT_FALSE(CanPress("Enter"));
    Press("New player");
    ComeTo("ChooseTheme");
    Press("World");
    ComeTo("TermsAndPrivacy");
    EXPECT_FALSE(CanPress("Submit"));
    Tick("Terms");
    EXPECT_FALSE(CanPress("Submit"));
    Tick("Privacy");
    Press("Submit");
    Press("Confirm");
    ComeTo("Nickname");
    EXPECT_FALSE(CanPress("Play"));
    Fill("Nickname", "R");
    Press("Play as guest");
    TurnUntil([] { return ErrorOf("Nickname") == "This name is too short!"; }, SecondsPerFrame);
    Fill("Nickname", "Robin");
    EXPECT_EQ(ErrorOf("Nickname"), "");
    Press("Play as guest");
    ComeTo("HUD");
    EXPECT_TRUE(IsLoaded("Square"));
    EXPECT_EQ(Nickname(), "Robin");
    EXPECT_EQ(ServiceLocator::Get<GameController>()->CurrentTheme(), GameController::DEFAULT_SERVER_ID);

    LoseConnection();
    EXPECT_EQ(TextOf("Plate", "Title"), "Disconnected!");
    Type({"escape"});
    ComeTo("Message");
    Press("Continue");
    ComeTo("Connection");
    EXPECT_FALSE(IsLoaded("Square"));
    TurnUntil([] { return TextOf("Account") == "Signed in as Anonymous"; });
    EXPECT_FALSE(CanPress("New player"));

    Press("Enter");
    Press("World");
    ComeTo("WhatsNew");
    Press("Close");
    ComeTo("Store");
    Press("Close");
    ComeTo("HUD");
    EXPECT_EQ(Nickname(), "Robin");
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());

    Game.ShutDown();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(WayIntoTheWorldTest, WhoRegistersComesBackByEmail) {
    Begin();
    ComeToNickname();
    Fill("Nickname", "Robin");
    Press("Register");
    ComeTo("RegisterAccount");
    Fill("Email", "robin@example.com");
    EXPECT_EQ(ErrorOf("Email again"), "") << "He has not come there yet.";
    Fill("Email again", "robin@example");
    Fill("Password", "right");
    EXPECT_EQ(ErrorOf("Email again"), "The e-mail addresses differ.");
    Fill("Password again", "right");
    EXPECT_FALSE(CanPress("Submit"));
    Fill("Email again", "robin@example.com");
    Press("Submit");
    ComeTo("HUD");

    LoseConnection();
    Press("Continue");
    ComeTo("Connection");
    TurnUntil([] { return TextOf("Account") == "Signed in as robin@example.com"; });
    Press("Sign out");
    ComeTo("Message");
    Press("Continue");
    ComeTo("Connection");
    EXPECT_FALSE(CanPress("Enter"));

    Press("Sign in");
    ComeTo("Login");
    Fill("Email", "robin@example.com");
    EXPECT_FALSE(CanPress("Submit"));
    Fill("Password", "wrong");
    Press("Submit");
    TurnUntil([] { return ErrorOf("Email") == "E-mail or password is wrong."; }, SecondsPerFrame);
    EXPECT_FALSE(Controller().Session());
    Fill("Password", "right");
    EXPECT_EQ(ErrorOf("Email"), "");
    Press("Submit");
    ComeTo("ChooseTheme");
    Press("World");
    ComeTo("WhatsNew");
    EXPECT_EQ(Nickname(), "Robin");
}

TEST_F(WayIntoTheWorldTest, AGuestWhoSignsInIsCheckedAndKeepsHisAccountUntilThen) {
    Await(
        StartUntil()->CreateAccount(Make<Connection::EmailPasswordStrategy>("", "ann@example.com", "right")));
    const auto ann = Controller().Session()->UserId;
    Await(Controller().SignOut());
    Await(Controller().CreateAccount(Make<Connection::AnonymousStrategy>("")));
    const auto guest = Controller().Session()->UserId;
    ComeTo("Connection");
    Press("Sign in");
    ComeTo("Login");
    Fill("Email", "ann@example.com");
    for (const char* password : {"wrong", "right"}) {
        EXPECT_EQ(Controller().Session()->UserId, guest);
        Fill("Password", password);
        Press("Submit");
        TurnUntil([] { return CanPress("Submit") || Seen() == "ChooseTheme"; }, SecondsPerFrame);
    }
    ComeTo("ChooseTheme");
    EXPECT_EQ(Controller().Session()->UserId, ann);
}

TEST_F(WayIntoTheWorldTest, ANewPasswordIsAlwaysSaidToBeOnItsWay) {
    Begin();
    Press("Sign in");
    ComeTo("Login");
    Fill("Email", "nobody@example.com");
    Press("Reset");
    ComeTo("ResetPassword");
    EXPECT_EQ(Find("ResetPassword", "Input") ? "" : Find("Email", "Input")->Get<TextField>()->Text(),
        "nobody@example.com");
    Press("Send");
    ComeTo("Message");
    Press("Continue");
    ComeTo("Login");
    EXPECT_EQ(Screens().PopupStackCount(), 1);
}

TEST_F(WayIntoTheWorldTest, TheBackKeyOffersToQuitAndTakesItBack) {
    Begin();
    Type({"escape"});
    ComeTo("Message");
    Type({"escape"});
    ComeTo("Connection");
    Press("New player");
    ComeTo("ChooseTheme");
    Type({"escape"});
    ComeTo("Connection");
    Type({"escape"});
    ComeTo("Message");
    Press("Cancel");
    EXPECT_TRUE(Game.IsQuitting());
}

// --- In the world ---

class WorldTest : public WayIntoTheWorldTest {
protected:
    WorldTest() {
        Begin();
        Enter("Robin");
    }
};

TEST_F(WorldTest, WhoSignsOutOrFallsAsleepIsLedBack) {
    Controller().Connection()->KeepAlive->DisconnectPlayer();
    ComeTo("Message");
    EXPECT_EQ(TextOf("Plate", "Title"), "Are you still there?");

    // The connection has gone before the player signs out.
    Await(Connection::AccountHelper::SignOut(), SecondsPerFrame);
    ComeTo("Connection");
    EXPECT_TRUE(CanPress("New player"));
    EXPECT_FALSE(ServiceLocator::Get<GameController>()->IsLogOut());

    Press("New player");
    Press("World");
    ComeTo("TermsAndPrivacy");
    Await(Connection::AccountHelper::SignOut(), SecondsPerFrame);
    ComeTo("Connection");
    TurnUntil([] { return CanPress("New player"); }, SecondsPerFrame);
}

TEST_F(WorldTest, TheGameCanEndInTheMiddleOfIt) {
    Turn(SecondsPerFrame, 20);
    Game.ShutDown();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Warning), Not(Contains(HasSubstr("have not finished"))));
}

TEST_F(WorldTest, ARoomIsLoadedAnewAndARoomWithoutASceneChangesNothing) {
    const auto rooms = ServiceLocator::Get<RoomChangeService>();
    const Handle<SceneNode> fountain = FindNode("Fountain");
    EXPECT_THROW(Await(rooms->ChangeRoom(RoomType::NIGHT_CLUB)), KeyNotFoundError);
    EXPECT_TRUE(fountain);
    Await(rooms->ChangeRoom(RoomType::MAIN), SecondsPerFrame);
    ComeTo("HUD");
    EXPECT_FALSE(fountain);
    EXPECT_TRUE(FindNode("Fountain"));

    const auto game = ServiceLocator::Get<GameController>();
    EXPECT_THROW(Await(game->LoadScene({._reference = "Nowhere"}), SecondsPerFrame), Error);
    EXPECT_FALSE(ServiceLocator::Get<EntitySystem>()->Dispatcher().IsPaused());
    ComeTo("Message");
    EXPECT_THROW(Await(rooms->ChangeRoom(RoomType::MAIN)), InvalidOperationError);
    Press("Continue");
    ComeTo("Connection");
}

TEST_F(WorldTest, OfSeveralThemesTheLastOneStays) {
    const auto game = ServiceLocator::Get<GameController>();
    std::vector<int> shown;
    game->ThemeChangedEvent().Subscribe([&](const auto& theme) { shown.push_back(theme->Id()); });
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    game->ThemeChanged(1);
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    EXPECT_THAT(shown, ElementsAre(GameController::APOCALYPTIC_SERVER_ID));
    EXPECT_EQ(game->CurrentTheme(), GameController::APOCALYPTIC_SERVER_ID);

    // Two at once: the sky is that of the second.
    const auto top = [] {
        const Ref<Material>& sky = Part<Engine::Environment>().SkyMaterial();
        return sky ? sky->ColorOf(ShaderPropertyId("_TopColor")).B : 0;
    };
    game->ThemeChanged(GameController::DEFAULT_SERVER_ID);
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    TurnUntil([&] { return top() < 0.3f; }, 0.1);
    Turn(0.1, 10);
    EXPECT_LT(top(), 0.3f);
    game->ThemeChanged(GameController::DEFAULT_SERVER_ID);
    TurnUntil([&] { return top() > 0.5f; }, 0.1);
}

// --- Over lines that break ---

class BadWayTest : public GameTest {
protected:
    BadWayTest() {
        World.SetIdentification(
            [this](const std::string& token) { return Accounts.UserOf(token).value_or(""); });
        const auto url = [](const BadLine& line) {
            return "http://127.0.0.1:" + std::to_string(line.Port());
        };
        Content::UseServers(
            {url(LobbyLine), url(AccountsLine), Servers.Application().Key, Servers.Application().Secret});
    }

    static int PortOf(const std::string& url) { return std::stoi(url.substr(url.rfind(':') + 1)); }

    void SetSeed(std::optional<unsigned> seed) {
        for (BadLine* line : {&AccountsLine, &LobbyLine, &GameLine})
            line->SetSeed(seed ? std::optional((*seed)++) : std::nullopt);
    }

    // Does whatever leads on, until the player is in the world or back where he began.
    std::string PlayOn() {
        TurnUntil(
            [&] {
                const std::string seen = Seen();
                if (seen == "TermsAndPrivacy" && !CanPress("Submit")) {
                    Tick("Terms");
                    Tick("Privacy");
                } else if (seen == "Nickname" && CanPress("Play as guest")) {
                    Fill("Nickname", "Robin");
                    Click(*Find("Play as guest")->Get<TweenButton>());
                }
                for (const char* button : {"Close ad", "Submit", "Confirm", "Continue", "Close"}) {
                    if (seen != "Nickname" && !seen.empty() && CanPress(button))
                        Click(*Find(button)->Get<TweenButton>());
                }
                return seen == "HUD" || seen == "Connection" || (seen == "ChooseTheme" && CanPress("World"));
            },
            0.05);
        return Seen();
    }

    LocalServer::AccountsServer Accounts{DataFolder() + "/accounts.json", Servers.Application()};
    LocalServer::GameServer GameServer;
    LocalServer::GameWorld World{GameServer};
    BadLine GameLine{GameServer.TcpPort(), 50};
    const LocalServer::LobbyServer Lobby{Accounts, "1.0.0", {.TcpPort = GameLine.Port()}};
    BadLine LobbyLine{PortOf(Lobby.Url()), 20};
    BadLine AccountsLine{PortOf(Accounts.Url()), 10};
};

TEST_F(BadWayTest, EverySessionEndsInTheWorldOrWhereItBegan) {
    constexpr unsigned Sessions = 12;
    SetSeed({});
    Begin();
    unsigned entered = 0;
    for (unsigned session = 0; session < Sessions && !HasFailure(); ++session) {
        SCOPED_TRACE(session);
        SetSeed(100 + 10 * session);
        if (Seen() == "Connection") {
            TurnUntil([] { return CanPress("Enter") || CanPress("New player"); }, SecondsPerFrame);
            Press(CanPress("Enter") ? "Enter" : "New player");
        }
        Press("World");
        Turn(0.05, 3);
        const std::string end = PlayOn();
        SetSeed({});
        if (end != "HUD")
            continue;
        ++entered;
        if (Controller().Connection())
            Controller().Connection()->Server()->Disconnect();
        ComeTo("Message");
        Press("Continue");
        ComeTo("Connection");
    }
    EXPECT_GT(entered, 1u);
    EXPECT_LT(entered, Sessions);
}

}

#include "boot/GameTest.h"

#include "avatar/assembly/AssembledAvatar.h"
#include "boot/connection/AccountHelper.h"
#include "content/screens/Screens.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Links.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Environment.h"
#include "engine/net/TimeLimits.h"
#include "flow/rooms/RoomChangeService.h"
#include "session/connection/AccountStrategies.h"
#include "session/features/KeepAliveFeature.h"
#include "session/KnownPlayer.h"
#include "session/lobby/DirectConnectUriLobby.h"
#include "session/players/IPlayerService.h"
#include "support/BadLine.h"
#include "support/ReplaceService.h"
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

    // The player's nickname, once his avatar is in the room.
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

TEST_F(WayIntoTheWorldTest, ANewPlayerEntersTheWorldAndIsRecognizedWhenHeReturns) {
    Begin();
    EXPECT_FALSE(CanPress("Enter"));
    Press("New player");
    WaitForScreen("ChooseTheme");
    Press("World");
    WaitForScreen("TermsAndPrivacy");
    EXPECT_FALSE(CanPress("Submit"));
    Tick("Terms");
    EXPECT_FALSE(CanPress("Submit"));
    Tick("Privacy");
    Press("Submit");
    Press("Confirm");
    WaitForScreen("Nickname");
    EXPECT_FALSE(CanPress("Play"));
    Fill("Nickname", "R");
    Press("Play as guest");
    TurnUntil([] { return ErrorOf("Nickname") == "This name is too short!"; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 2);
    // He goes on typing at once. Keyboards of phones add a blank, which is no part of the name.
    Type("obin ");
    EXPECT_EQ(ErrorOf("Nickname"), "");
    Press("Play as guest");
    WaitForScreen("HUD");
    EXPECT_TRUE(IsLoaded("Square"));
    EXPECT_EQ(Nickname(), "Robin");
    EXPECT_EQ(ServiceLocator::Get<GameController>()->CurrentTheme(), GameController::DEFAULT_SERVER_ID);

    LoseConnection();
    EXPECT_EQ(TextOf("Plate", "Title"), "Disconnected!");
    Type({"escape"});
    WaitForScreen("Message");
    Press("Continue");
    WaitForScreen("Connection");
    EXPECT_FALSE(IsLoaded("Square"));
    TurnUntil([] { return TextOf("Account") == "Signed in as a guest"; });
    EXPECT_FALSE(CanPress("New player"));

    EXPECT_EQ(TextOf("Welcome"), "Welcome back!");

    Press("Enter");
    Press("World");
    WaitForScreen("WhatsNew");
    Press("Close");
    WaitForScreen("Store");
    Press("Close");
    WaitForScreen("HUD");
    EXPECT_EQ(Nickname(), "Robin");
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());

    Game.ShutDown();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(WayIntoTheWorldTest, TheWorldStaysCoveredUntilThePlayerIsDressedButNotForEver) {
    Begin();
    OpenNicknameScreen();
    // On a PC, the field has the focus from the start.
    Type("Robin");
    Press("Play as guest");
    double start = 0;
    TurnUntil(
        [&] {
            if (Screens().PopupStackCount() > 0)
                EXPECT_GT(Camera::Main()->Transform().Position().y, 500) << "the world is seen";
            if (start == 0 && Find("ArrivalCover"))
                start = Clock::RealTime();
            // Prevents the player's figure from being completed.
            for (const auto& avatar : FindAll<AvatarAssembly::AssembledAvatar>())
                avatar->SetEnabled(false);
            return FrontScreen() == "HUD";
        },
        SecondsPerFrame);
    EXPECT_NEAR(Clock::RealTime() - start, 5.5, 1);
    EXPECT_FALSE(Find("ArrivalCover"));
}

TEST_F(WayIntoTheWorldTest, ARegisteredPlayerSignsInAgainByEmail) {
    Begin();
    OpenNicknameScreen();
    Fill("Nickname", "Robin");
    Press("Register");
    WaitForScreen("RegisterAccount");
    Fill("Email", "robin@example.com");
    EXPECT_EQ(ErrorOf("Email again"), "") << "He has not come there yet.";
    Fill("Email again", "robin@example");
    Fill("Password", "right");
    EXPECT_EQ(ErrorOf("Email again"), "The e-mail addresses differ.");
    Fill("Password again", "right");
    EXPECT_FALSE(CanPress("Submit"));
    Fill("Email again", "robin@example.com");
    Press("Submit");
    WaitForScreen("HUD");

    LoseConnection();
    Press("Continue");
    WaitForScreen("Connection");
    TurnUntil([] { return TextOf("Account") == "Signed in as robin@example.com"; });
    Press("Sign out");
    WaitForScreen("Message");
    Press("Continue");
    WaitForScreen("Connection");
    EXPECT_FALSE(CanPress("Enter"));

    Press("Sign in");
    WaitForScreen("Login");
    Fill("Email", "robin@example.com");
    EXPECT_FALSE(CanPress("Submit"));
    Fill("Password", "wrong");
    Press("Submit");
    TurnUntil([] { return ErrorOf("Email") == "E-mail or password is wrong."; }, SecondsPerFrame);
    EXPECT_FALSE(Controller().Session());
    Fill("Password", "right");
    EXPECT_EQ(ErrorOf("Email"), "");
    Press("Submit");
    WaitForScreen("ChooseTheme");
    Press("World");
    WaitForScreen("WhatsNew");
    EXPECT_EQ(Nickname(), "Robin");
    Press("Cross");
    WaitForScreen("HUD");
}

TEST_F(WayIntoTheWorldTest, ADeveloperTypesTheAddressOfHisServerAndFindsItAgain) {
    StartUntil();
    ReplaceService<Connection::ILobby>(
        Make<Connection::DirectConnectUriLobby>(std::nullopt, ServiceLocator::Get<Connection::ILobby>()));
    TurnUntil([] { return static_cast<bool>(ServiceLocator::TryGet<GameController>()); }, 0.1);
    WaitForScreen("Connection");
    const std::string address = Servers.Locked([](const LocalServer::Rooms& rooms) {
        return "127.0.0.1:" + std::to_string(rooms.Server().TcpPort());
    });
    Type(address);
    Press("New player");
    Press("World");
    WaitForScreen("TermsAndPrivacy");
    LoseConnection();
    Press("Continue");
    WaitForScreen("Connection");
    EXPECT_EQ(Find("Server")->Get<TextField>()->Text(), address);
}

TEST_F(WayIntoTheWorldTest, ButtonsStayInPlaceWhenTheAccountIsNamed) {
    Begin();
    const auto placeOf = [](const char* button) { return MiddleOf(*Find(button)->Get<TweenButton>()); };
    const Vector2 first = placeOf("New player");
    const Vector2 second = placeOf("Sign in");
    Await(Controller().CreateAccount(
        Make<Connection::EmailPasswordStrategy>("", "ann.of.a.small.town@example.com", "right")));
    TurnUntil([] { return TextOf("Account") == "Signed in as ann.of.a.small.town@example.com"; });
    Turn(SecondsPerFrame, 2);
    EXPECT_EQ(placeOf("Enter"), first);
    EXPECT_EQ(placeOf("Sign in"), second);
    EXPECT_TRUE(CanPress("Sign out"));
}

TEST_F(WayIntoTheWorldTest, AGuestKeepsHisAccountUntilHeSignsInWithTheRightPassword) {
    Await(
        StartUntil()->CreateAccount(Make<Connection::EmailPasswordStrategy>("", "ann@example.com", "right")));
    const auto ann = Controller().Session()->UserId;
    Await(Controller().SignOut());
    Await(Controller().CreateAccount(Make<Connection::AnonymousStrategy>("")));
    const auto guest = Controller().Session()->UserId;
    WaitForScreen("Connection");
    Press("Sign in");
    WaitForScreen("Message");
    Press("Continue");
    WaitForScreen("Connection");
    Press("Sign in");
    WaitForScreen("Message");
    // The second press does nothing.
    PressNow(*Find("Cancel"));
    PressNow(*Find("Cancel"));
    WaitForScreen("Login");
    EXPECT_EQ(Screens().PopupStackCount(), 1);
    Fill("Email", "ann@example.com");
    for (const char* password : {"wrong", "right"}) {
        EXPECT_EQ(Controller().Session()->UserId, guest);
        Fill("Password", password);
        Press("Submit");
        TurnUntil([] { return CanPress("Submit") || FrontScreen() == "ChooseTheme"; }, SecondsPerFrame);
    }
    WaitForScreen("ChooseTheme");
    EXPECT_EQ(Controller().Session()->UserId, ann);
}

TEST_F(WayIntoTheWorldTest, WhoeverHasLostHisSessionCanSignInAgain) {
    Begin();
    // Neither the lobby nor the accounts server knows him any more.
    Await(Controller().SignIn(Make<KnownPlayer>("stranger")));
    Part<KeyValueStore>().SetText("AUTH_TOKEN_EDITOR", "revoked");
    Press("Enter");
    Press("World");
    TurnUntil([] { return FrontScreen() == "ChooseTheme" && !Controller().Session(); }, 0.5);
    Press("World");
    WaitForScreen("Connection");
    EXPECT_TRUE(CanPress("Sign in"));
}

TEST_F(WayIntoTheWorldTest, APasswordResetIsConfirmedEvenForAnUnknownAddress) {
    Begin();
    Press("Sign in");
    WaitForScreen("Login");
    Fill("Email", "nobody@example.com");
    Press("Reset");
    WaitForScreen("ResetPassword");
    EXPECT_EQ(Find("ResetPassword", "Input") ? "" : Find("Email", "Input")->Get<TextField>()->Text(),
        "nobody@example.com");
    // The second press does nothing.
    PressNow(*Find("Send"));
    PressNow(*Find("Send"));
    WaitForScreen("Message");
    TurnUntil([this] { return !Game.HasOutsideWork(); });
    Turn(SecondsPerFrame, 10);
    Press("Continue");
    WaitForScreen("Login");
    EXPECT_EQ(Screens().PopupStackCount(), 1);
}

TEST_F(WayIntoTheWorldTest, FormsMayBeClosedWhileTheyWaitForTheirAnswers) {
    const auto sendAndClose = [this](const char* button, const char* screenBehind) {
        PressNow(*Find(button));
        for (const auto& popup : FindAll<Quenlow::ScreenFlow::PopupBase>())
            Screens().ClosePopup(popup, {}, Quenlow::ScreenFlow::WhenBusy::Enqueue);
        WaitForScreen(screenBehind);
        TurnUntil([this] { return !Game.HasOutsideWork(); });
    };
    Begin();
    Press("Sign in");
    WaitForScreen("Login");
    Fill("Email", "nobody@example.com");
    Fill("Password", "wrong");
    sendAndClose("Submit", "Connection");

    OpenNicknameScreen();
    // The server refuses this name.
    for (const char* button : {"Play as guest", "Register"}) {
        Fill("Nickname", "R");
        sendAndClose(button, "Avatar creation");
        Press("Confirm");
        WaitForScreen("Nickname");
    }
    Fill("Nickname", "Robin");
    Press("Register");
    WaitForScreen("RegisterAccount");
    for (const char* field : {"Email", "Email again", "Password", "Password again"})
        Fill(field, "robin@example.com");
    sendAndClose("Submit", "Avatar creation");
    TurnUntil([] { return !Connection::AccountHelper::IsAnonymous(); });
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(WayIntoTheWorldTest, TheBackKeyLeadsOutOfAPasswordReset) {
    Begin();
    Press("Sign in");
    WaitForScreen("Login");
    Press("Reset");
    WaitForScreen("ResetPassword");
    Type("wes@example.com");
    EXPECT_EQ(Screens().CurrentPopupInstance()->GetInChildren<TextField>()->Text(), "wes@example.com");
    Press("Send");
    for (const char* next : {"Message", "ResetPassword", "Login", "Connection"}) {
        WaitForScreen(next);
        Type({"escape"});
    }
}

TEST_F(WayIntoTheWorldTest, TheBackKeyOpensAndClosesTheQuestionWhetherToQuit) {
    Begin();
    Type({"escape"});
    WaitForScreen("Message");
    Type({"escape"});
    WaitForScreen("Connection");
    Press("New player");
    WaitForScreen("ChooseTheme");
    Type({"escape"});
    WaitForScreen("Connection");
    Type({"escape"});
    WaitForScreen("Message");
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

TEST_F(WorldTest, SigningOutOrIdlingLeadsBackToTheConnectionScreen) {
    Controller().Connection()->KeepAlive->DisconnectPlayer();
    WaitForScreen("Message");
    EXPECT_EQ(TextOf("Plate", "Title"), "Are you still there?");

    // The connection has gone before the player signs out.
    Part<Links>().Activate("ql-zimbary:///sign-out");
    WaitForScreen("Connection");
    EXPECT_TRUE(CanPress("New player"));
    EXPECT_FALSE(ServiceLocator::Get<GameController>()->IsLogOut());

    Press("New player");
    Press("World");
    WaitForScreen("TermsAndPrivacy");
    Part<Links>().Activate("ql-zimbary:///sign-out");
    WaitForScreen("Connection");
    TurnUntil([] { return CanPress("New player"); }, SecondsPerFrame);
}

TEST_F(WorldTest, AScreenThatReplacesTheMessageOfADisconnectionKeepsNobodyInTheWorld) {
    Controller().Connection()->Server()->Disconnect();
    TurnUntil([] { return Screens().IsTransiting(); }, SecondsPerFrame);
    const auto friends = ServiceLocator::Get<Main::ScreenRegistry>()->GetScreenConfig("Friends");
    Screens().SendTrigger(friends, {}, Quenlow::ScreenFlow::WhenBusy::Enqueue);
    WaitForScreen("Connection");
    EXPECT_FALSE(IsLoaded("Square"));
}

TEST_F(WorldTest, TheGameCanShutDownWhileThePlayerIsInTheWorld) {
    Turn(SecondsPerFrame, 20);
    Game.ShutDown();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Warning), Not(Contains(HasSubstr("have not finished"))));
}

TEST_F(WorldTest, ChangingTheRoomReloadsItAndARoomWithoutASceneChangesNothing) {
    const auto rooms = ServiceLocator::Get<RoomChangeService>();
    const Handle<SceneNode> fountain = FindNode("Fountain");
    EXPECT_THROW(Await(rooms->ChangeRoom(RoomType::NIGHT_CLUB)), KeyNotFoundError);
    EXPECT_TRUE(fountain);
    const auto game = ServiceLocator::Get<GameController>();
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    Await(rooms->ChangeRoom(RoomType::MAIN), SecondsPerFrame);
    WaitForScreen("HUD");
    EXPECT_FALSE(fountain);
    EXPECT_TRUE(FindNode("Fountain"));
    EXPECT_EQ(game->CurrentTheme(), GameController::APOCALYPTIC_SERVER_ID) << "as in the old room";

    EXPECT_THROW(Await(game->LoadScene({._reference = "Nowhere"}), SecondsPerFrame), Error);
    EXPECT_FALSE(ServiceLocator::Get<EntitySystem>()->Dispatcher().IsPaused());
    WaitForScreen("Message");
    EXPECT_THROW(Await(rooms->ChangeRoom(RoomType::MAIN)), InvalidOperationError);
    Press("Continue");
    WaitForScreen("Connection");
}

TEST_F(WorldTest, OfSeveralThemeChangesTheLastOneWins) {
    const auto game = ServiceLocator::Get<GameController>();
    std::vector<int> shown;
    game->ThemeChangedEvent().Subscribe([&](const auto& theme) { shown.push_back(theme->Id()); });
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    game->ThemeChanged(1);
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    // This theme has a scene of its own, which is loaded first.
    TurnUntil([&] { return !shown.empty(); }, SecondsPerFrame);
    EXPECT_THAT(shown, ElementsAre(GameController::APOCALYPTIC_SERVER_ID));
    EXPECT_EQ(game->CurrentTheme(), GameController::APOCALYPTIC_SERVER_ID);

    // Of two changes at once, the second one determines the sky.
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

// --- With faulty connections ---

class BadWayTest : public GameTest {
protected:
    BadWayTest() {
        World.SetIdentification(
            [this](const std::string& token) { return Accounts.UserOf(token).value_or(""); });
        Content::UseServers(
            {LobbyLine.Url(), AccountsLine.Url(), Servers.Application().Key, Servers.Application().Secret});
    }

    static int PortOf(const std::string& url) { return std::stoi(url.substr(url.rfind(':') + 1)); }

    // Goes on as a new player until he is in the world or can only try again.
    std::string PlayOn() {
        Press("New player");
        Press("World");
        bool hasNamedHimself = false;
        std::string seen;
        TurnUntil(
            [&] {
                seen = FrontScreen();
                if (seen == "TermsAndPrivacy" && !CanPress("Submit")) {
                    Tick("Terms");
                    Tick("Privacy");
                } else if (seen == "Nickname" && CanPress("Play as guest")) {
                    // If the connection has failed, a message will appear.
                    if (std::exchange(hasNamedHimself, true))
                        return static_cast<bool>(Controller().Connection());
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
        return seen;
    }

    // Returns to the connection screen, wherever the last attempt has ended.
    void BeginAnew() {
        Part<TimeLimits>().Factor = 1;
        for (BadLine* line : {&AccountsLine, &LobbyLine, &GameLine})
            line->Mend();
        Await(Connection::AccountHelper::SignOut(), SecondsPerFrame);
        WaitForScreen("Connection");
        TurnUntil([this] { return CanPress("New player") && GameLine.Connections() == 0; }, SecondsPerFrame);
    }

    LocalServer::AccountsServer Accounts{DataFolder() + "/accounts.json", Servers.Application()};
    LocalServer::GameServer GameServer;
    LocalServer::GameWorld World{GameServer};
    BadLine GameLine{GameServer.TcpPort(), BadLine::Protocol::Game};
    const LocalServer::LobbyServer Lobby{Accounts, "1.0.0", {.TcpPort = GameLine.Port()}};
    BadLine LobbyLine{PortOf(Lobby.Url()), BadLine::Protocol::Http};
    BadLine AccountsLine{PortOf(Accounts.Url()), BadLine::Protocol::Http};
};

TEST_F(BadWayTest, EveryAttemptEndsInTheWorldOrWhereThePlayerCanTryAgain) {
    using enum BadLine::Fault;

    struct Case {
        BadLine* Line;
        BadLine::Fault Fault;
        int GoodMessages;
    };

    std::vector<Case> cases = {
        {&AccountsLine, Refusal, 1}, {&AccountsLine, Silence, 2}, {&LobbyLine, Rubbish, 0}};
    // Some of the messages that come before the player has his name.
    constexpr std::array Steps = {2, 5, 10, 15, 20};
    constexpr std::array Others = {HangUp, Delay, Echo, Refusal, Rubbish};
    for (std::size_t i = 0; i < Steps.size(); ++i) {
        cases.push_back({&GameLine, Silence, Steps[i]});
        cases.push_back({&GameLine, Others[i], Steps[i]});
    }
    Begin();
    std::set<std::string> ends;
    for (const Case& bad : cases) {
        SCOPED_TRACE(testing::Message() << "fault " << static_cast<int>(bad.Fault) << " after "
                                        << bad.GoodMessages << " messages");
        // On the other lines, no limit in real time has to pass.
        Part<TimeLimits>().Factor = bad.Line == &AccountsLine ? 0.01 : 1;
        bad.Line->Break(bad.Fault, bad.GoodMessages);
        const std::string end = PlayOn();
        ends.insert(end);
        if (end == "Nickname") {
            EXPECT_NE(ErrorOf("Nickname"), "");
            bad.Line->Mend();
            Press("Play as guest");
            WaitForScreen("HUD");
        }
        ASSERT_FALSE(HasFailure());
        BeginAnew();
    }
    EXPECT_THAT(ends, ElementsAre("ChooseTheme", "Connection", "HUD", "Nickname"));
}

TEST_F(BadWayTest, AServerThatFallsSilentInTheWorldIsNoticed) {
    Begin();
    Enter("Robin");
    GameLine.Break(BadLine::Fault::Silence, 0);
    TurnUntil([] { return FrontScreen() == "Message"; }, 0.5);
    EXPECT_EQ(TextOf("Plate", "Title"), "Disconnected!");
    Press("Continue");
    WaitForScreen("Connection");
    EXPECT_EQ(GameLine.Connections(), 0u);
}

// --- Registering ---

class RegistrationTest : public BadWayTest {
protected:
    void FillForm() {
        WaitForScreen("RegisterAccount");
        for (const char* field : {"Email", "Email again", "Password", "Password again"})
            Fill(field, "robin@example.com");
    }

    void FillFormOnNicknameScreen() {
        Begin();
        OpenNicknameScreen();
        Fill("Nickname", "Robin");
        Press("Register");
        FillForm();
    }

    void FillFormInSettings() {
        Begin();
        Enter("Robin");
        Press("Gear");
        WaitForScreen("Settings");
        Press("Register");
        FillForm();
    }

    void WaitUntilRegistered() {
        TurnUntil([] { return !Connection::AccountHelper::IsAnonymous(); }, SecondsPerFrame);
        Turn(0.1, 5);
    }

    // The accounts server only answers once its line is mended.
    void CloseFormWhileRegistering() {
        FillFormOnNicknameScreen();
        AccountsLine.Break(BadLine::Fault::Delay, 0);
        Press("Submit");
        Type({"escape"});
        WaitForScreen("Nickname");
    }

    // The game server has a fault from the moment at which he enters.
    void EnterAsGuestWhileRegistering(BadLine::Fault fault) {
        CloseFormWhileRegistering();
        GameLine.Break(fault, 0);
        Press("Play as guest");
        AccountsLine.Mend();
        WaitUntilRegistered();
    }
};

TEST_F(RegistrationTest, WhoeverHasRegisteredWaitsForHisProfileAndReadsWhenItFails) {
    FillFormOnNicknameScreen();
    GameLine.Break(BadLine::Fault::Silence, 0);
    Press("Submit");
    WaitUntilRegistered();
    EXPECT_FALSE(CanPress("Submit")) << "He is on his way into the world.";
    Type({"escape"});
    WaitForScreen("Nickname");
    TurnUntil([] { return CanPress("Play"); }, SecondsPerFrame);
    Turn(0.1, 5);
    EXPECT_EQ(FrontScreen(), "Nickname");
    EXPECT_NE(ErrorOf("Nickname"), "");
}

TEST_F(RegistrationTest, WhoeverIsRegisteredWhileHeEntersAsAGuestCanTryAgain) {
    EnterAsGuestWhileRegistering(BadLine::Fault::Silence);
    TurnUntil([] { return CanPress("Play"); }, SecondsPerFrame);
}

TEST_F(RegistrationTest, WhoeverIsRegisteredWhileHeEntersAsAGuestEntersOnce) {
    EnterAsGuestWhileRegistering(BadLine::Fault::Delay);
    std::vector<std::string> screens;
    Screens().RegisterToScreenChanged([&](const std::string& name) { screens.push_back(name); });
    GameLine.Mend();
    WaitForScreen("HUD");
    Turn(0.1, 20);
    EXPECT_THAT(screens, ElementsAre("Loading", "HUD"));
}

TEST_F(RegistrationTest, WhoeverIsRegisteredWhileHeChangesHisNicknameCanFinishIt) {
    CloseFormWhileRegistering();
    Fill("Nickname", "Rob");
    AccountsLine.Mend();
    WaitUntilRegistered();
    Turn(0.1, 20);
    EXPECT_EQ(FrontScreen(), "Nickname");
    Fill("Nickname", "Roberta");
    Press("Play");
    WaitForScreen("HUD");
}

TEST_F(RegistrationTest, WhoeverIsRegisteredWhileHeFillsInAnotherFormCanFinishIt) {
    CloseFormWhileRegistering();
    Press("Register");
    WaitForScreen("RegisterAccount");
    AccountsLine.Mend();
    WaitUntilRegistered();
    Turn(0.1, 20);
    EXPECT_EQ(FrontScreen(), "RegisterAccount");
    FillForm();
    Press("Submit");
    WaitForScreen("HUD");
}

TEST_F(RegistrationTest, ARegistrationInTheSettingsClosesItsOwnFormOnly) {
    FillFormInSettings();
    AccountsLine.Break(BadLine::Fault::Delay, 0);
    Press("Submit");
    Type({"escape"});
    WaitForScreen("Settings");
    // His address was wrong.
    Press("Register");
    WaitForScreen("RegisterAccount");
    AccountsLine.Mend();
    WaitUntilRegistered();
    TurnUntil([this] { return !Game.HasOutsideWork(); }, SecondsPerFrame);
    Turn(0.1, 5);
    EXPECT_EQ(FrontScreen(), "RegisterAccount");
}

TEST_F(RegistrationTest, ARegistrationSucceedsEvenIfTheAddressCannotBeReadAfterwards) {
    FillFormInSettings();
    AccountsLine.Break(BadLine::Fault::Refusal, 2);
    Press("Submit");
    WaitForScreen("Settings");
    EXPECT_FALSE(Connection::AccountHelper::IsAnonymous());
}

// --- Going back ---

TEST_F(BadWayTest, GoingBackWhileTheAccountIsBeingMadeLeavesThePlayerOutsideWithOneAccount) {
    Begin();
    AccountsLine.Break(BadLine::Fault::Delay, 0);
    for (int attempt = 0; attempt < 2; ++attempt) {
        // Time goes on while the game waits for the answer.
        Press("New player");
        Turn(0.1, 10);
        Press("World");
        EXPECT_FALSE(CanPress("Apocalypse")) << "He enters one world at a time";
        Type({"escape"});
        Turn(0.1, 10);
        EXPECT_EQ(FrontScreen(), "Connection");
    }
    AccountsLine.Mend();
    TurnUntil([] { return CanPress("Enter"); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 20);
    EXPECT_EQ(FrontScreen(), "Connection");
    EXPECT_FALSE(Controller().Connection());
    EXPECT_EQ(std::ranges::count(Accounts.Requests(), "POST /v1/identity/anonymous/sign-up"), 1);
}

TEST_F(BadWayTest, ALateLobbyDoesNotLeadBackWhoeverHasSignedOut) {
    Begin();
    for (const bool entersAgain : {false, true}) {
        LobbyLine.Break(BadLine::Fault::Delay, 0);
        const auto enter = [this] {
            Press("New player");
            Press("World");
            TurnUntil([] { return static_cast<bool>(Controller().Session()); }, SecondsPerFrame);
            Turn(0.1, 10);
        };
        enter();
        Part<Links>().Activate("ql-zimbary:///sign-out");
        Turn(0.1, 20);
        if (entersAgain)
            enter();
        else
            Press("New player");
        Turn(0.1, 10);
        const std::string screen = FrontScreen();
        EXPECT_EQ(screen, entersAgain ? "Loading" : "ChooseTheme");
        LobbyLine.Mend();
        TurnUntil(
            [&] {
                EXPECT_NE(FrontScreen(), entersAgain ? "ChooseTheme" : "Connection");
                return entersAgain ? FrontScreen() == "TermsAndPrivacy" : !Game.HasOutsideWork();
            },
            SecondsPerFrame);
        Turn(0.1, 10);
        BeginAnew();
    }
}

}

#include "boot/InWorldTest.h"
#include "privateserver/api/PrivateServerPlatformSettings.h"
#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/edit/PrivateServerMemberCellView.h"
#include "privateserver/screens/main/PrivateServerCellView.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"
#include "social/friends/FriendService.h"
#include "ui/toasts/ToastView.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace PrivateServer::Screen;
using EditPrivateServerPopup::PrivateServerMemberCellView;
using PrivateServer::API::PrivateServerMembershipPlatformAPI;
using PrivateServer::Service::PrivateServerService;
using PrivateServerMainScreen::PrivateServerCellView;
using Server::IServer;
using Server::DataStructures::UserId;
using Server::EventKeys::AcceptFriend;
using ServerType = IServer::ServerType;
namespace Generated = Server::Generated;

constexpr int WinterEvening = 800003;

// The screens about private servers, which players call worlds.
class WorldsTest : public InWorldTest {
protected:
    static PrivateServerService& Service() { return *ServiceLocator::Get<PrivateServerService>(); }

    static int Theme() { return ServiceLocator::Get<GameController>()->CurrentTheme(); }

    // Presses a button as soon as its popup or screen is in front.
    void PressOn(const std::string& screen, const std::string& button) {
        TurnUntil([&] { return FrontScreen() == screen && CanPress(button); }, SecondsPerFrame);
        Turn(0.1, 5);
        Click(*Find(button)->Get<TweenButton>());
    }

    void TypeName(const std::string& name) {
        Fill("WorldName", name);
        Type({"enter"});
    }

    static std::string NameInField() { return Find("WorldName", "Input")->Get<TextField>()->Text(); }

    void WaitForServer(ServerType type) {
        TurnUntil([=, this] { return TryToReachHud() && Controller().CurrentServerType() == type; },
            SecondsPerFrame);
        Turn(0.1, 5);
    }

    // Waits until nothing has lain over the owner's screen for a while. An answer may come too quickly to be
    // preceded by a popup.
    void WaitForAnswer() {
        int calmFrames = 0;
        TurnUntil(
            [&] {
                calmFrames = FrontScreen() == "EditWorld" ? calmFrames + 1 : 0;
                return calmFrames > 25;
            },
            SecondsPerFrame);
    }

    void Leave() {
        Press("Leave");
        WaitForScreen("Message");
        // The button that leaves.
        Press("Cancel");
    }

    void OpenWorlds() {
        Press("Worlds");
        WaitForScreen("Worlds");
        TurnUntil([] { return !Find("Spinner"); }, SecondsPerFrame);
        Turn(0.1, 5);
    }

    // Waits for the cell with this name, and returns it.
    template <class Cell>
    Cell& CellOf(Handle<UiText> Cell::* text, const std::string& name) {
        Handle<Cell> found;
        TurnUntil(
            [&] {
                for (const Handle<Cell>& cell : FindAll<Cell>()) {
                    if ((*cell.*text)->Text() == name)
                        found = cell;
                }
                return static_cast<bool>(found);
            },
            SecondsPerFrame);
        Turn(0.1, 5);
        return *found;
    }

    void ChooseWinter() {
        PressOn("EditWorld", "ChangeTheme");
        WaitForScreen("ThemeSelection");
        // The button of the last theme.
        PressOn("ThemeSelection", "Choose");
        TurnUntil([] { return TextOf("ThemeName") == "Winter evening"; }, SecondsPerFrame);
    }

    static std::string Toast() {
        const auto toasts = FindAll<ToastSystem::ToastView>();
        return toasts.empty() ? "" : toasts.back()->_messageText->Text();
    }

    void Befriend(const OtherPlayer& other) {
        const auto friends = ServiceLocator::Get<Friends::FriendService>();
        Await(friends->Request(other.Session->UserId));
        Generated::FriendRequest request;
        request.set_frienduserid(Controller().Session()->UserId.ToString());
        Await(other.Server->SendRoomRequest<Generated::SingleFriendResponse>(AcceptFriend, request));
        TurnUntil([&] { return friends->IsFriend(other.Session->UserId); }, SecondsPerFrame);
    }
};

TEST_F(WorldsTest, APlayerMakesAWorldOfWinterAndComesBack) {
    OpenWorlds();
    Press("CreateWorld");
    WaitForScreen("CreateWorld");
    // He can type at once. Another player's world has this name.
    Type("Aurora");
    Press("Create");
    TurnUntil([] { return ErrorOf("WorldName") == "This name is already being used!"; }, SecondsPerFrame);
    WaitForScreen("CreateWorld");
    Fill("WorldName", "North");
    Press("Create");
    ChooseWinter();
    PressOn("EditWorld", "Enter");
    WaitForServer(ServerType::PrivateServer);
    EXPECT_EQ(Theme(), WinterEvening);
    EXPECT_TRUE(IsLoaded("Winter"));

    Leave();
    WaitForServer(ServerType::Default);
    EXPECT_EQ(Theme(), GameController::DEFAULT_SERVER_ID);
    EXPECT_FALSE(IsLoaded("Winter"));
}

TEST_F(WorldsTest, AFriendIsInvitedSeesTheThemeChangeAndIsRemoved) {
    const std::string home = Await(Service().CreatePrivateServer("Home")).ServerId;
    OtherPlayer ana = MakeOther("Ana");
    Befriend(ana);
    OpenWorlds();
    Press("Edit");
    PressOn("EditWorld", "WorldFriends");
    const auto& invited =
        CellOf<PrivateServerMemberCellView>(&PrivateServerMemberCellView::_playerName, "Ana");
    Click(*invited._addServerMemberButton);
    TurnUntil([] { return Toast() == "Invitation sent!"; }, SecondsPerFrame);
    const Rectangle& toast = FindAny<ToastSystem::ToastView>()->Node().Require<Rectangle>();
    EXPECT_LT(toast.WorldCorners()[2].y, Find("WorldFriends")->Require<Rectangle>().WorldCorners()[0].y)
        << "It covers no tab.";
    Await(Make<PrivateServerMembershipPlatformAPI>(ana.Session->UserToken)->AcceptPrivateServerInvite(home));
    PressOn("EditWorld", "Enter");
    WaitForServer(ServerType::PrivateServer);

    ana.Server->Disconnect();
    ana.Server = LogIn(ana.Session, home);
    int theme = 0;
    bool isConnected = true;
    ana.Server->OnRoomMessage(Server::EventKeys::PrivateServerSettingsUpdated, [&](const Bytes& content) {
        Generated::PrivateServerSettingsState settings;
        settings.ParseFromArray(content.data(), static_cast<int>(content.size()));
        theme = settings.selectedtheme();
    });
    ana.Server->RegisterForDisconnection([&] { isConnected = false; });
    OpenWorlds();
    Press("Edit");
    ChooseWinter();
    TurnUntil([&] { return theme == WinterEvening && Theme() == WinterEvening; }, SecondsPerFrame);

    TurnUntil([] { return FrontScreen() == "EditWorld"; }, SecondsPerFrame);
    EXPECT_TRUE(isConnected);
    Click(*CellOf<PrivateServerMemberCellView>(&PrivateServerMemberCellView::_playerName, "Ana")
            ._removeServerMemberButton);
    TurnUntil([&] { return !isConnected; }, SecondsPerFrame);
    TurnUntil([] { return TextOf("Empty").starts_with("Nobody has joined"); }, SecondsPerFrame);
}

TEST_F(WorldsTest, ANewPlayerAcceptsAnInvitationAndVisitsThatWorld) {
    TurnUntil([] { return CanPress("Worlds") && Find("Worlds", "Badge")->IsActive(); }, SecondsPerFrame);
    OpenWorlds();
    PressOn("Worlds", "Close");
    WaitForScreen("HUD");
    EXPECT_FALSE(Find("Worlds", "Badge")->IsActive()) << "He has looked.";
    OpenWorlds();
    Press("WorldsInvitations");
    const auto accept = [](PrivateServerCellView& cell) { return cell._okButton; };
    Click(*accept(CellOf(&PrivateServerCellView::_serverName, "Aurora")));
    TurnUntil([] { return TextOf("Empty") == "<b>No invitations at the moment!</b>"; }, SecondsPerFrame);
    PressOn("Worlds", "WorldsJoined");
    Click(*CellOf(&PrivateServerCellView::_serverName, "Aurora")._okButton);
    WaitForServer(ServerType::PrivateServer);
    EXPECT_EQ(Theme(), WinterEvening);
    EXPECT_FALSE(Find("Worlds", "Badge")->IsActive());

    // He can neither enter nor leave the world that he is in.
    OpenWorlds();
    const auto& winter = CellOf(&PrivateServerCellView::_serverName, "Aurora");
    EXPECT_TRUE(winter._inServerTextParent->IsActive());
    EXPECT_FALSE(winter._okButton->Node().IsActive());
    EXPECT_FALSE(winter._cancelButton->Node().IsActive());
}

TEST_F(WorldsTest, ASecondPressDoesNothing) {
    const auto pressTwice = [](const SceneNode& button) {
        PressNow(button);
        PressNow(button);
    };
    OpenWorlds();
    Press("WorldsInvitations");
    pressTwice(CellOf(&PrivateServerCellView::_serverName, "Aurora")._okButton->Node());
    TurnUntil([] { return TextOf("Empty") == "<b>No invitations at the moment!</b>"; }, SecondsPerFrame);
    PressOn("Worlds", "WorldsJoined");
    Turn(0.1, 5);
    pressTwice(*Find("CreateWorld"));
    WaitForScreen("CreateWorld");
    EXPECT_EQ(Screens().PopupStackCount(), 1);
    Fill("WorldName", "North");
    pressTwice(*Find("Create"));
    TurnUntil([] { return FrontScreen() == "EditWorld"; }, SecondsPerFrame);
    WaitForAnswer();
    EXPECT_EQ(Screens().PopupStackCount(), 1);
    EXPECT_EQ(Toast(), "");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(WorldsTest, AfterAFailedRenamingEnterTriesAgainAndEscapeGivesUp) {
    Await(Service().CreatePrivateServer("Home"));
    OpenWorlds();
    Press("Edit");
    PressOn("EditWorld", "Rename");
    std::string& service = Part<PrivateServer::API::PrivateServerPlatformSettings>().MetadataHost;
    const std::string address = std::exchange(service, "http://127.0.0.1:1");
    TypeName("Castle");
    WaitForAnswer();
    EXPECT_EQ(Toast(), "Unknown error, try again later");
    EXPECT_EQ(NameInField(), "Castle");
    const auto editAgain = [this](const char* key) {
        Click(*Find("WorldName", "Input")->Get<TextField>());
        Type({key});
        Turn(SecondsPerFrame, 5);
    };
    editAgain("escape");
    EXPECT_EQ(FrontScreen(), "EditWorld") << "Nothing is sent.";
    EXPECT_EQ(NameInField(), "Home");

    PressOn("EditWorld", "Rename");
    TypeName("Tower");
    WaitForAnswer();
    service = address;
    editAgain("enter");
    WaitForAnswer();
    EXPECT_EQ(Await(Service().GetOwnedServer())->ServerName, "Tower");
    EXPECT_FALSE(Find("WorldName", "Input")->Get<TextField>()->IsInteractable());
}

TEST_F(WorldsTest, ListsThatFailToLoadCanBeOpenedAgain) {
    Await(Service().CreatePrivateServer("Home"));
    std::string& service = Part<PrivateServer::API::PrivateServerPlatformSettings>().MembershipHost;
    const std::string address = std::exchange(service, "http://127.0.0.1:1");
    const auto isReported = [] { return Toast() == "Unknown error, try again later"; };
    Press("Worlds");
    TurnUntil(isReported, SecondsPerFrame);
    WaitForScreen("HUD");
    service = address;
    OpenWorlds();
    Press("Edit");
    WaitForAnswer();
    TurnUntil([] { return Toast().empty(); }, 0.1);

    service = "http://127.0.0.1:1";
    Press("WorldInvited");
    TurnUntil(isReported, SecondsPerFrame);
    EXPECT_EQ(TextOf("TabTitle"), "Who belongs here");
    EXPECT_FALSE(Find("Spinner"));
    EXPECT_TRUE(Find("WorldMembers")->Get<TweenButton>()->Selected());
    service = address;
    Press("WorldInvited");
    TurnUntil([] { return TextOf("TabTitle") == "Waiting for an answer"; }, SecondsPerFrame);
}

TEST_F(WorldsTest, TheOwnerRenamesAndClosesHisWorld) {
    // A player without a world cannot edit one.
    PrivateServerScreenBehavior::ShowEditPrivateServerScreen({});
    TurnUntil([] { return Toast() == "Unknown error, try again later"; }, SecondsPerFrame);
    WaitForScreen("HUD");

    const std::string home = Await(Service().CreatePrivateServer("Home")).ServerId;
    OpenWorlds();
    Press("Edit");
    PressOn("EditWorld", "Rename");
    Fill("WorldName", "Hovel");
    Type({"escape"});
    EXPECT_EQ(NameInField(), "Home");
    PressOn("EditWorld", "Rename");
    TypeName("Ho");
    TurnUntil([] { return ErrorOf("WorldName") == "This name is too short!"; }, SecondsPerFrame);
    EXPECT_EQ(NameInField(), "Home");
    // The red border must not show through the locked field.
    const auto locked = Find("WorldName", "Input")->Get<TextField>();
    EXPECT_FALSE(locked->IsInteractable());
    EXPECT_EQ(locked->TargetGraphic()->Tint().A, 1);
    const auto isOpen = [] { return Find("Online", "Box")->Get<TweenButton>()->Selected(); };
    EXPECT_TRUE(isOpen());
    // He closes it on another device.
    Await(Service().SetServerOffline(home));
    PressOn("EditWorld", "Rename");
    TypeName("Castle");
    WaitForAnswer();
    EXPECT_EQ(ErrorOf("WorldName"), "");
    EXPECT_FALSE(isOpen());

    // A click on the text counts as one on the tick box.
    for (const bool willBeOpen : {true, false}) {
        Click(*Find("Online", "Text")->Get<UiText>());
        WaitForAnswer();
        EXPECT_EQ(isOpen(), willBeOpen);
        EXPECT_EQ(CanPress("Enter"), willBeOpen) << "Nobody can enter a closed world.";
    }
    PressOn("EditWorld", "Close");
    WaitForScreen("Worlds");
    const auto& castle = CellOf(&PrivateServerCellView::_serverName, "Castle");
    EXPECT_TRUE(castle._editButton->Node().IsActive());
    EXPECT_FALSE(castle._okButton->Node().IsActive());
    EXPECT_EQ(Await(Service().GetOwnedServer())->Status,
        PrivateServer::Service::Data::ActivityPublicationStatus::Inactive);
}

}

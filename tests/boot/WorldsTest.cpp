#include "boot/InWorldTest.h"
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

// What the player does with the screens about private servers.
class WorldsTest : public InWorldTest {
protected:
    static PrivateServerService& Service() { return *ServiceLocator::Get<PrivateServerService>(); }

    static int Theme() { return ServiceLocator::Get<GameController>()->CurrentTheme(); }

    // Presses a button as soon as nothing lies over its popup or screen.
    void PressOn(const std::string& screen, const std::string& button) {
        TurnUntil([&] { return Seen() == screen && CanPress(button); }, SecondsPerFrame);
        Turn(0.1, 5);
        Click(*Find(button)->Get<TweenButton>());
    }

    void TypeName(const std::string& name) {
        Fill("WorldName", name);
        Type({"enter"});
    }

    static std::string NameInField() { return Find("WorldName", "Input")->Get<TextField>()->Text(); }

    // To the other server, and there to the HUD. An ad, the news or the store may lie over it.
    void ComeToServer(ServerType type) {
        TurnUntil(
            [&] {
                const char* const cross = Find("Ad") ? "Close ad" : "Close";
                const std::string seen = Seen();
                if ((Find("Ad") || seen == "WhatsNew" || seen == "Store") && CanPress(cross))
                    Click(*Find(cross)->Get<TweenButton>());
                return !Find("Ad") && seen == "HUD" && Controller().CurrentServerType() == type;
            },
            SecondsPerFrame);
        Turn(0.1, 5);
    }

    // Until nothing has lain over the owner's screen for a while. An answer may be too quick for a popup.
    void WaitForAnswer() {
        int calmFrames = 0;
        TurnUntil(
            [&] {
                calmFrames = Seen() == "EditWorld" ? calmFrames + 1 : 0;
                return calmFrames > 25;
            },
            SecondsPerFrame);
    }

    void Leave() {
        Press("Leave");
        ComeTo("Message");
        // The button that leaves.
        Press("Cancel");
    }

    void OpenWorlds() {
        Press("Worlds");
        ComeTo("Worlds");
        TurnUntil([] { return !Find("Spinner"); }, SecondsPerFrame);
        Turn(0.1, 5);
    }

    // The cell in which this name stands, as soon as it is there.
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
        ComeTo("ThemeSelection");
        // That of the last theme.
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
    ComeTo("CreateWorld");
    // Somebody else's world has this name.
    Fill("WorldName", "Winter");
    Press("Create");
    TurnUntil([] { return ErrorOf("WorldName") == "This name is already being used!"; }, SecondsPerFrame);
    ComeTo("CreateWorld");
    Fill("WorldName", "North");
    Press("Create");
    ChooseWinter();
    PressOn("EditWorld", "Enter");
    ComeToServer(ServerType::PrivateServer);
    EXPECT_EQ(Theme(), WinterEvening);
    EXPECT_TRUE(IsLoaded("Winter"));

    Leave();
    ComeToServer(ServerType::Default);
    EXPECT_EQ(Theme(), GameController::DEFAULT_SERVER_ID);
    EXPECT_FALSE(IsLoaded("Winter"));
}

TEST_F(WorldsTest, AFriendIsInvitedSeesTheThemeChangeAndIsSentAway) {
    const std::string home = Await(Service().CreatePrivateServer("Home")).ServerId;
    OtherPlayer ana = MakeOther("Ana");
    Befriend(ana);
    OpenWorlds();
    Press("Edit");
    PressOn("EditWorld", "WorldFriends");
    const auto& invited = CellOf(&PrivateServerMemberCellView::_playerName, "Ana");
    Click(*invited._addServerMemberButton);
    TurnUntil([] { return Toast() == "Invitation sent!"; }, SecondsPerFrame);
    Await(Make<PrivateServerMembershipPlatformAPI>(ana.Session->UserToken)->AcceptPrivateServerInvite(home));
    PressOn("EditWorld", "Enter");
    ComeToServer(ServerType::PrivateServer);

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

    TurnUntil([] { return Seen() == "EditWorld"; }, SecondsPerFrame);
    EXPECT_TRUE(isConnected);
    Click(*CellOf(&PrivateServerMemberCellView::_playerName, "Ana")._removeServerMemberButton);
    TurnUntil([&] { return !isConnected; }, SecondsPerFrame);
    TurnUntil([] { return TextOf("Empty").starts_with("Nobody has joined"); }, SecondsPerFrame);
}

TEST_F(WorldsTest, ANewcomerVisitsTheWinterThatInvitesHim) {
    TurnUntil([] { return CanPress("Worlds") && Find("Worlds", "Badge")->IsActive(); }, SecondsPerFrame);
    OpenWorlds();
    Press("WorldsInvitations");
    const auto accept = [](PrivateServerCellView& cell) { return cell._okButton; };
    Click(*accept(CellOf(&PrivateServerCellView::_serverName, "Winter")));
    TurnUntil([] { return TextOf("Empty") == "<b>No invitations at the moment!</b>"; }, SecondsPerFrame);
    PressOn("Worlds", "WorldsJoined");
    Click(*CellOf(&PrivateServerCellView::_serverName, "Winter")._okButton);
    ComeToServer(ServerType::PrivateServer);
    EXPECT_EQ(Theme(), WinterEvening);
    EXPECT_FALSE(Find("Worlds", "Badge")->IsActive());

    // Where he is, he neither goes nor leaves.
    OpenWorlds();
    const auto& winter = CellOf(&PrivateServerCellView::_serverName, "Winter");
    EXPECT_TRUE(winter._inServerTextParent->IsActive());
    EXPECT_FALSE(winter._okButton->Node().IsActive());
    EXPECT_FALSE(winter._cancelButton->Node().IsActive());
}

TEST_F(WorldsTest, TheOwnerRenamesAndClosesHisWorld) {
    // Without a world there is nothing to look after.
    PrivateServerScreenBehavior::ShowEditPrivateServerScreen({});
    TurnUntil([] { return Toast() == "Unknown error, try again later"; }, SecondsPerFrame);
    ComeTo("HUD");

    Await(Service().CreatePrivateServer("Home"));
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
    PressOn("EditWorld", "Rename");
    TypeName("Castle");
    WaitForAnswer();
    EXPECT_EQ(ErrorOf("WorldName"), "");

    Tick("Online");
    WaitForAnswer();
    PressOn("EditWorld", "Close");
    ComeTo("Worlds");
    EXPECT_TRUE(CellOf(&PrivateServerCellView::_serverName, "Castle")._editButton->Node().IsActive());
    EXPECT_EQ(Await(Service().GetOwnedServer())->Status,
        PrivateServer::Service::Data::ActivityPublicationStatus::Inactive);
}

}

#include "boot/InWorldTest.h"
#include "content/building/Site.h"
#include "engine/graphics/Shell.h"
#include "engine/values/Text.h"
#include "foundation/helpers/StringExtension.h"
#include "foundation/settings/NamingPrefs.h"
#include "hud/nameplates/Nameplate.h"
#include "physics/BoxCollider.h"
#include "player/players/RemotePlayable.h"
#include "session/friends/IWriteHandle.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "social/card/PlayerDetailScreen.h"
#include "social/friends/screen/FriendScreen.h"
#include "world/profile/ReadOnlyUserProfile.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Friends::Screen;
using FriendsSystem::FriendCellView;
using FriendsSystem::FriendshipStatus;
using Server::DataStructures::UserId;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Vostra::VXCore::Utils::Extensions::EscapeTags;

namespace {

// The screens about friends and other players.
class FriendsTest : public InWorldTest {
protected:
    void Open(const std::string& button, const std::string& screen) {
        Press(button);
        WaitForScreen(screen);
        // Time for the servers' answers.
        Turn(SecondsPerFrame, 20);
    }

    // Changes a friendship as a message from the server does.
    static void ReceiveFriendship(
        const std::string& name, FriendshipStatus status, bool isOnline = false, bool showToast = false) {
        const auto profile =
            Make<ProfileSystem::ReadOnlyUserProfile>(UserId(name), ProfileSystem::UserProfileValues{name});
        ServiceLocator::Get<FriendsSystem::IWriteHandle>()->UpdateFriendshipFromServer(UserId(name),
            Make<FriendsSystem::ReadOnlyFriendshipEntry>(profile, "001", status, isOnline), showToast);
    }

    // The texts with this name in the visible cells, from top to bottom.
    template <class Cell>
    std::vector<std::string> Listed(const std::string& text) {
        Turn(SecondsPerFrame, 5);
        std::vector<std::pair<float, std::string>> found;
        for (const Handle<Component> cell : FindAll<Cell>())
            found.emplace_back(-MiddleOf(*cell).y, cell->Node().FindDescendant(text)->Get<UiText>()->Text());
        std::ranges::sort(found);
        std::vector<std::string> texts;
        for (const auto& [height, shown] : found)
            texts.push_back(shown);
        return texts;
    }

    // The latest cell of the card, or of the popup over it, with this text.
    static AttributeCellView& Cell(const std::string& text) {
        Handle<AttributeCellView> found;
        for (const auto& cell : FindAll<AttributeCellView>()) {
            if (cell->Entry().Description == text)
                found = cell;
        }
        return *found;
    }

    void Choose(const std::string& place, const std::string& attribute) {
        Click(*Cell(place)._addButton);
        WaitForScreen("Attributes");
        Click(*Cell(attribute)._addButton);
        WaitForScreen("PlayerCard");
    }

    std::vector<std::string> Traits() {
        std::vector<std::string> traits = Listed<AttributeCellView>("Name");
        // The first cell is that of the role.
        traits.erase(traits.begin());
        return traits;
    }
};

}

TEST_F(FriendsTest, FriendsAndRequestsAreListedOnTheirTabs) {
    Open("Friends", "Friends");
    TurnUntil([] { return static_cast<bool>(Find("Empty")); }, SecondsPerFrame);
    ReceiveFriendship("Zoe", FriendshipStatus::ESTABLISHED, true);
    ReceiveFriendship("Ana", FriendshipStatus::ESTABLISHED);
    ReceiveFriendship("Bob", FriendshipStatus::ESTABLISHED, true);
    ReceiveFriendship("Eve", FriendshipStatus::RECEIVED_REQUEST);
    ReceiveFriendship("Joe", FriendshipStatus::SENT_REQUEST);
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Bob", "Zoe", "Ana"));
    EXPECT_FALSE(Find("Empty"));
    ReceiveFriendship("Ana", FriendshipStatus::ESTABLISHED, true);
    EXPECT_THAT(Listed<FriendCellView>("Status"), ElementsAre("Online", "Online", "Online"));
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Bob", "Zoe", "Ana"))
        << "nobody moves under the player's finger";

    const auto isAboutVisits = [] {
        return FindAny<Friends::Screen::FriendScreen>()->_visitText->Node().IsActive();
    };
    EXPECT_TRUE(isAboutVisits());
    Press("FriendsRequestsTab");
    EXPECT_FALSE(isAboutVisits());
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Eve"));
    EXPECT_TRUE(CanPress("Accept"));
    EXPECT_FALSE(Find("Remove"));
    ReceiveFriendship("Eve", FriendshipStatus::ESTABLISHED, true);
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Eve"));
    EXPECT_FALSE(Find("Accept"));
    EXPECT_TRUE(CanPress("Visit"));

    Press("FriendsTab");
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Ana", "Bob", "Eve", "Zoe"));
    Press("FriendsAskedTab");
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Joe"));
    EXPECT_TRUE(Find("Waiting"));
    Press("FriendsTab");
    Press("FriendsAskedTab");
    EXPECT_FALSE(CanPress("Ask"));
    Fill("FriendName", "Nobody");
    EXPECT_FALSE(CanPress("Ask"));
    Fill("FriendNumber", "007");
    Press("Ask");
    TurnUntil([&] { return TextOf("Message").starts_with("We found no other"); }, SecondsPerFrame);
    const auto typed = [](const char* field) { return Find(field, "Input")->Get<TextField>()->Text(); };
    EXPECT_EQ(typed("FriendName") + typed("FriendNumber"), "Nobody007") << "A typing error can be corrected.";
    TurnUntil([&] { return TextOf("Message").empty(); }, SecondsPerFrame);
    Fill("FriendName", "Robin");
    Fill("FriendNumber", "001");
    Press("Ask");
    TurnUntil([&] { return TextOf("Message").starts_with("We found no other"); }, SecondsPerFrame);
    TurnUntil([&] { return TextOf("Message").empty(); }, SecondsPerFrame);
    Fill("FriendName", "Bruno");
    Fill("FriendNumber", "one");
    Press("Ask");
    TurnUntil([&] { return TextOf("Message").starts_with("We found no other"); }, SecondsPerFrame);
    EXPECT_EQ(typed("FriendNumber"), "one");
    // The game itself writes numbers like this, and keyboards of phones add a blank to a name.
    Fill("FriendName", "Bruno ");
    Fill("FriendNumber", "#001");
    Press("Ask");
    TurnUntil([&] { return TextOf("Message") == "Friend request sent"; }, SecondsPerFrame);
    EXPECT_FALSE(CanPress("Ask"));

    const std::string odd = "<size=99>Max";
    ReceiveFriendship(odd, FriendshipStatus::RECEIVED_REQUEST, false, true);
    TurnUntil([] { return Engine::Contains(TextOf("Message"), "Max"); }, SecondsPerFrame);
    EXPECT_THAT(TextOf("Message"), HasSubstr(EscapeTags(odd))) << "his name is no tag";
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(FriendsTest, AToastAboutARequestGoesOnceTheRequestIsAnswered) {
    ReceiveFriendship("Eve", FriendshipStatus::RECEIVED_REQUEST, true, true);
    Turn(SecondsPerFrame, 20);
    EXPECT_TRUE(CanPress("Accept"));
    // As when both have asked each other at once.
    ReceiveFriendship("Eve", FriendshipStatus::ESTABLISHED, true);
    Turn(0.1, 8);
    EXPECT_FALSE(Find("Accept"));
}

TEST_F(FriendsTest, OnlyAFriendWhoIsElsewhereCanBeVisited) {
    OtherPlayer other = MakeOther("Bruno");
    const UserId id = other.Session->UserId;
    const auto isHere = [&] { return ServiceLocator::Get<PlayerService>()->PlayerAlreadyExists(id); };
    TurnUntil(isHere, SecondsPerFrame);
    other.Server->Disconnect();
    TurnUntil([&] { return !isHere(); }, SecondsPerFrame);
    Open("Friends", "Friends");
    ReceiveFriendship(id.ToString(), FriendshipStatus::ESTABLISHED, true);
    TurnUntil([] { return CanPress("Visit"); }, SecondsPerFrame);
    // He comes while the player looks at the list.
    other.Server = LogIn(other.Session);
    TurnUntil([] { return !Find("Visit"); }, SecondsPerFrame);
    EXPECT_TRUE(isHere());
}

TEST_F(FriendsTest, WhoeverVisitsAFriendDuringARoundIsWarned) {
    const auto isWarned = [&] {
        Open("Friends", "Friends");
        ReceiveFriendship("friend-1", FriendshipStatus::ESTABLISHED, true);
        TurnUntil([] { return CanPress("Visit"); }, SecondsPerFrame);
        Press("Visit");
        WaitForScreen("VisitFriend");
        const bool result = static_cast<bool>(Find("Warning"));
        Press("Cancel");
        WaitForScreen("Friends");
        Press("Close");
        WaitForScreen("HUD");
        return result;
    };
    EXPECT_FALSE(isWarned());
    const SceneNode& talk = *Thing("Postwoman").FindDescendant("Talk");
    StandBefore(talk, {0.2f, 0, -2.6f});
    Tap(talk.Transform().ToWorld({0.2f, 1, -0.3f}));
    WaitForScreen("Round");
    Press("Start");
    WaitForScreen("HUD");
    EXPECT_TRUE(isWarned());
}

TEST_F(FriendsTest, TheNameplateShowsTheChosenRoleAndItsNickname) {
    const auto nameplate = Player().Root()->GetInChildren<Player::Nameplate>(Inactive::Included);
    Open("MyCard", "PlayerCard");
    EXPECT_EQ(TextOf("Nickname"), "Robin");
    EXPECT_FALSE(Find("Friendship"));
    EXPECT_FALSE(Find("Report"));
    Choose("Choose a role", "Baker");
    TurnUntil([&] { return Engine::Contains(nameplate->_roleName->Text(), "Baker"); }, SecondsPerFrame);
    EXPECT_FALSE(nameplate->_roleName->Node().IsActive())
        << "One doesn't see one's own nameplate by default.";
    Utils::PrefsHandlers::NamingPrefs::SetShowOwnName(true);
    EXPECT_TRUE(nameplate->_roleName->Node().IsActive());

    for (int attempt = 0; attempt < 2; ++attempt) {
        Fill("RoleNickname", "a");
        Type({"enter"});
        TurnUntil([] { return FrontScreen() == "Waiting"; }, SecondsPerFrame);
        WaitForScreen("PlayerCard");
        EXPECT_EQ(ErrorOf("RoleNickname"), "This name is too short!");
    }
    Fill("RoleNickname", "Crumbs");
    EXPECT_EQ(ErrorOf("RoleNickname"), "");
    Type({"enter"});
    TurnUntil([&] { return nameplate->_text->Text() == "Crumbs"; }, SecondsPerFrame);
    WaitForScreen("PlayerCard");
    Fill("RoleNickname", "Crumbs and");
    Type({"escape"});
    Turn(SecondsPerFrame, 5);
    EXPECT_EQ(FrontScreen(), "PlayerCard") << "nothing is sent";
    EXPECT_EQ(Find("RoleNickname")->Get<Onboarding::InputFieldWithError>()->Text(), "Crumbs");
    Fill("RoleNickname", "");
    Type({"enter"});
    TurnUntil([&] { return nameplate->_text->Text() == "Robin"; }, SecondsPerFrame);
    WaitForScreen("PlayerCard");

    Click(*Cell("Baker")._removeButton);
    TurnUntil([&] { return !nameplate->_roleName->Node().IsActive(); }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(FriendsTest, TraitsAreAddedAndRemovedOneByOne) {
    Open("MyCard", "PlayerCard");
    const std::string more = "Add a trait";
    Choose(more, "Night owl");
    Choose(more, "Sweet tooth");
    EXPECT_EQ(Traits(), (std::vector<std::string>{"Night owl", "Sweet tooth", more}));

    // The player taps twice while something else changes on the screen.
    Click(*Cell(more)._addButton);
    WaitForScreen("Attributes");
    Screens().SendTrigger("Waiting");
    PressNow(Cell("Head in the clouds")._addButton->Node());
    PressNow(Cell("Good listener")._addButton->Node());
    TurnUntil([] { return FrontScreen() == "Waiting"; }, SecondsPerFrame);
    Screens().CloseForegroundPopup();
    WaitForScreen("PlayerCard");
    EXPECT_THAT(Traits(), ElementsAre("Night owl", "Sweet tooth", "Head in the clouds"));
    Click(*Cell("Night owl")._removeButton);
    EXPECT_EQ(Traits(), (std::vector<std::string>{"Sweet tooth", "Head in the clouds", more}));

    Press("Close");
    WaitForScreen("HUD");
    Open("MyCard", "PlayerCard");
    EXPECT_EQ(Traits(), (std::vector<std::string>{"Sweet tooth", "Head in the clouds", more}))
        << "the server knows them";
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(FriendsTest, AStrangerBecomesAFriendWhomThePlayerVisits) {
    // In front of the place where players arrive.
    const Transform& start = Player().Root()->Transform();
    const Vector3 spot = start.Position() + start.Forward() * 3.0f + start.Right() * 1.5f;
    const LocalServer::Venue place{.Waypoints = {{spot.x, 0, spot.z}}, .DoPlayersLeave = false};
    const auto stranger = Servers.CreatePlayerOnOtherSquare(place, 1);
    const PhaseWork living(Phase::Early, [&] { stranger->Update(Clock::RealTime()); });
    stranger->RequestFriendship(Player().Id().ToString());
    TurnUntil([] { return Engine::Contains(TextOf("Message"), "Bruno"); }, SecondsPerFrame);
    Press("Accept");

    Open("Friends", "Friends");
    EXPECT_THAT(Listed<FriendCellView>("Nickname"), ElementsAre("Bruno"));
    EXPECT_THAT(Listed<FriendCellView>("Status"), ElementsAre("Online"));
    Press("Visit");
    WaitForScreen("VisitFriend");
    Press("Confirm");
    const auto isHere = [&] {
        const auto players = ServiceLocator::Get<PlayerService>();
        return players->TryGetLocalPlayer() && players->PlayerAlreadyExists(UserId(stranger->UserId()));
    };
    TurnUntil(isHere, SecondsPerFrame);
    WaitForScreen("WhatsNew");
    Type({"escape"});
    WaitForScreen("HUD");

    const auto bruno = FindAny<Character::RemotePlayable>();
    Turn(SecondsPerFrame, 60);
    // The player leans on a wall, through which the camera looks.
    SceneNode& wall = NewNode("Square").AddChild("Wall");
    const Transform& player = Player().Root()->Transform();
    wall.Transform().SetRotation(player.Rotation());
    wall.Transform().SetPosition(player.Position() + Vector3(0, 1, 0) - player.Forward() * 0.8f);
    wall.SetLayer(Content::WallLayer);
    wall.Add<StandingThing>();
    wall.Add<BoxCollider>().SetSize({3, 3, 0.2f});
    Turn(SecondsPerFrame, 60);
    Tap(bruno->Transform().Position() + Vector3(0, 1, 0));
    WaitForScreen("PlayerCard");
    EXPECT_EQ(TextOf("Nickname"), "Bruno");
    EXPECT_EQ(TextOf("Friendship", "Text"), "Already friends");
    EXPECT_FALSE(CanPress("Friendship"));
}

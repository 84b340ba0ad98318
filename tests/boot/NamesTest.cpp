#include "boot/InWorldTest.h"
#include "boot/TextFaults.h"
#include "content/items/HouseItems.h"
#include "engine/ui/WorldText.h"
#include "engine/values/Text.h"
#include "protocol/friends.pb.h"
#include "session/connection/UserSession.h"
#include "session/features/HouseFeature.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "ui/toasts/ToastView.h"

#include <set>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using House::HouseService;

namespace {

constexpr const char* Name = "<br><br>Al";

// Players whose names look like tags.
class NamesTest : public InWorldTest {
protected:
    NamesTest()
        : InWorldTest(Entry::Later) {
        Begin();
        Enter(Name);
        WaitForPlayer();
    }

    // Adds the names of all visible texts that contain the player's name. None of them may obey its tags.
    template <class Text>
    void FindNames() {
        for (const auto& text : FindAll<Text>()) {
            if (!Engine::Contains(text->Text(), Name))
                continue;
            Places.insert(text->Node().Name());
            EXPECT_FALSE(text->Style().HasTags) << text->Node().Parent()->Name();
        }
    }

    void FindAllNames() {
        Turn(SecondsPerFrame, 30);
        FindNames<UiText>();
        FindNames<WorldText>();
    }

    std::set<std::string> Places;
};

// A player whose name is as long as names may be.
class LongNameTest : public InWorldTest {
protected:
    LongNameTest()
        : InWorldTest(Entry::Later) {
        Begin();
        Enter("MariaAparecidaGomes1");
        WaitForPlayer();
    }

    // The name may end with an ellipsis. All other texts keep their room.
    void Inspect(const std::string& screen) {
        WaitForScreen(screen);
        Turn(SecondsPerFrame, 3);
        EXPECT_THAT(FindTextFaults(Screens().CurrentScreenInstance()->Node()),
            testing::Each(testing::ContainsRegex("Gomes1.* is cut off")));
    }
};

}

TEST_F(NamesTest, TagsInNamesAreShownAsText) {
    const OtherPlayer other = MakeOther(Name);
    Server::Generated::FriendRequest request;
    request.set_frienduserid(Controller().Session()->UserId.ToString());
    Await(other.Server->SendRoomRequest<Server::Generated::SingleFriendResponse>(
        Server::EventKeys::AddFriend, request));
    TurnUntil([] { return static_cast<bool>(FindAny<ToastSystem::ToastView>()); }, SecondsPerFrame);
    FindAllNames();

    const HouseService& houses = *ServiceLocator::Get<HouseService>();
    Make<Server::Features::HouseFeature>(other.Server)
        ->SendSpawnHouse(Color32(255, 255, 255), AssetOf(Content::BuildHouseItems).Items.front()->Id(),
            houses.Terrains().front()->SlotId());
    TurnUntil([&] { return !houses.HouseByPlayer().Values().empty(); }, SecondsPerFrame);
    FindAllNames();
    // The toast lies over the button of the settings.
    TurnUntil([] { return !FindAny<ToastSystem::ToastView>(); }, 0.1);
    for (const char* const button : {"MyCard", "Friends", "Gear"}) {
        Press(button);
        Turn(SecondsPerFrame, 30);
        if (CanPress("FriendsRequestsTab"))
            Press("FriendsRequestsTab");
        FindAllNames();
        Press("Close");
        WaitForScreen("HUD");
    }
    // On cards and in lists, over heads, and before the house.
    EXPECT_THAT(Places, testing::IsSupersetOf({"Nickname", "Text", "Name"}));
}

TEST_F(LongNameTest, ALongNameStaysOnItsLine) {
    Press("Gear");
    Inspect("Settings");
    Press("Close");
    WaitForScreen("HUD");

    const HouseService& houses = *ServiceLocator::Get<HouseService>();
    Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 255, 255),
        AssetOf(Content::BuildHouseItems).Items.front()->Id(), houses.Terrains().front()->SlotId());
    TurnUntil([&] { return !houses.HouseByPlayer().Values().empty(); }, SecondsPerFrame);
    const auto nameOnBoard = []() -> Handle<WorldText> {
        for (const auto& text : FindAll<WorldText>()) {
            if (text->Text() == "MariaAparecidaGomes1#001")
                return text;
        }
        return nullptr;
    };
    TurnUntil([&] { return static_cast<bool>(nameOnBoard()); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 2);
    // With its number, without an ellipsis.
    EXPECT_LE(nameOnBoard()->PreferredSize().x, nameOnBoard()->Size().x);
    EXPECT_THAT(FindFaultsOfSigns(), testing::IsEmpty());
    Press("Houses");
    WaitForScreen("Houses");
    Press("Plots");
    Inspect("Plots");
    EXPECT_EQ(TextOf("Owner", "Hash"), "#001");
}

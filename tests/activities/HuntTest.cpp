/*
 * Plays whole rounds of the shooter against a local server and reads the result from the HUD, the
 * profile and the server's record of events. The fixture wires a HUD with score, timer and
 * warning, and keeps handles to the parts that the tests read. Rounds start through Service and
 * end by time, by quitting, by a change of theme, by the zone's destruction or by staying outside
 * too long. The server appends each event's key to one string, so the tests check order and number
 * together.
 */
#include "activities/shooter/hud/ShooterGameInfoScore.h"
#include "activities/shooter/hud/ShooterGameInfoTimer.h"
#include "activities/shooter/hud/ShooterGameLeaveAreaAlert.h"
#include "activities/ZombiesTest.h"
#include "engine/scene/Scene.h"
#include "player/hud/HUDService.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Shooter::HUD;
using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using Utils::ServiceLocator;
namespace Protocol = Server::Generated;

namespace {

// The local player's rounds, with a HUD that shows them.
class HuntTest : public ZombiesTest {
protected:
    HuntTest() {
        for (const char* key : {"espgs", "espgq"})
            Server.On(key, [this](const auto& event) { _rounds += std::string(event.Key) + " "; });
        Server.OnRequest<Protocol::PlayerGameEndRequest, Protocol::PlayerGameEndResponse>(
            "espge", [this](auto&, const auto&, auto& response) {
                _rounds += "espge ";
                response.set_currenttrackprogress(50);
                // The order matters: the log is expected to list the rewards in the order of the
                // response.
                for (const auto& [item, quantity] : {std::pair(1002, 2), {1001, 1}}) {
                    auto& reward = *response.add_receivedrewards();
                    reward.set_key(item);
                    reward.set_value(quantity);
                }
            });
        AddHud();
    }

    // The server's handlers use members of this class.
    ~HuntTest() override { Server.Stop(); }

    // The keys of the events about rounds that the server has received.
    std::string Rounds() {
        // Lets traffic under way arrive first. The string is read under the server's lock because
        // the handlers append to it.
        Settle();
        return Server.Locked([this] { return _rounds; });
    }

    Shooter::ShooterGameController& Zone() { return *Service->ShooterGameController(); }

    void StartRound() {
        Service->StartGameConfirmation();
        Turn(Frame);
    }

    // Moves the zone away from the player, or back.
    void MoveZone(bool isAway) {
        // EnterZone makes the zone 200 units wide, so at x = 1000 it begins at 900, far from the
        // player near the origin.
        Zone().Transform().SetPosition({isAway ? 1000.0f : 0.0f, 0, 0});
        Turn(Frame, 4);
    }

    bool IsHudOn() const { return _hud->IsActive(); }

    // The game makes a new HUD after each other screen.
    void ReplaceHud() {
        Destroy(_hud);
        // Points the handles at the new nodes, so tests go on reading through the same members.
        AddHud();
        Turn(Frame, 2);
    }

    Handle<UiText> Score;
    Handle<UiText> Time;
    Handle<SceneNode> Hurry;
    Handle<SceneNode> Warning;

private:
    void AddHud() {
        SceneNode& hud = NewNode("HUD");
        auto& layout = hud.Add<HUD::HUDController>();
        _hud = hud.AddChild("Info");
        // The parts below are added under an inactive node and wired before they run. The HUD's
        // state for the shooter game switches the node on later.
        _hud->SetActive(false);
        layout._shooterGameInfoState._objectsToActivate = {_hud};
        auto& score = _hud->AddChild("Score").Add<ShooterGameInfoScore>();
        score._text = Score = score.Node().Add<UiText>();
        score._counterUpAnimation = score.Node().AddChild("Up");
        auto& timer = _hud->AddChild("Timer").Add<ShooterGameInfoTimer>();
        timer._text = Time = timer.Node().Add<UiText>();
        timer._timeEndingState = Hurry = timer.Node().AddChild("Hurry");
        Hurry->SetActive(false);
        auto& alert = _hud->AddChild("Alert").Add<ShooterGameLeaveAreaAlert>();
        alert._alertObject = Warning = alert.Node().AddChild("Warning");
        alert._time = Warning->AddChild("Time").Add<UiText>();
        alert._alertTimeKey = {"", "{0}"};
        alert._radialTimerImage = Warning->AddChild("Rest").Add<UiImage>();
        Warning->SetActive(false);
        // Comes last, when the layout and all its parts are wired.
        ServiceLocator::Get<HUD::HUDService>()->RegisterHUD(layout);
    }

    Handle<SceneNode> _hud;
    std::string _rounds;
};

}

TEST_F(HuntTest, ARoundEndsWithItsTimeAndBringsItsRewardsOnce) {
    EnterZone();
    EXPECT_FALSE(IsHudOn());
    StartRound();
    EXPECT_TRUE(Zone().IsGameRunning());
    EXPECT_EQ(Time->Text(), "01:30");
    EXPECT_EQ(Score->Text(), "0");
    for (const Type type : {Type::Common, Type::Elite, Type::Common})
        Service->EnemyKilled(EntityId("zombie"), type);
    // Two common zombies and an elite one are worth 25 together; the hit that follows costs 5.
    EXPECT_EQ(Score->Text(), "25");
    Players->GetLocalPlayer()->PlayerHealthModule()->ReceiveHit(100, EntityId("zombie"), {});
    EXPECT_EQ(Score->Text(), "20");
    Turn(1, 30);
    ReplaceHud();
    EXPECT_EQ(Score->Text(), "20");
    // 30 of the 90 seconds are gone. The new HUD takes score and time from the running round, not
    // from its own beginning.
    EXPECT_EQ(Time->Text(), "01:00");
    Turn(1, 44);
    // 74 seconds have passed and about 16 are left. Two seconds later about 14 are left, so the
    // hurry state begins between these.
    EXPECT_FALSE(Hurry->IsActive());
    Turn(1, 2);
    EXPECT_TRUE(Hurry->IsActive());
    EXPECT_EQ(Rounds(), "espgs ");

    // No screen can show the result here, but the round ends nevertheless.
    Turn(1, 15);
    EXPECT_FALSE(Zone().IsGameRunning());
    EXPECT_FALSE(IsHudOn());
    const auto profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    // The rewards come with the server's answer to "espge", so they may arrive some frames after
    // the round's end.
    TurnUntil([&] { return profile->Inventory().Count() > 0; });
    EXPECT_EQ(profile->Inventory().TryGetValue(1002), 2);
    EXPECT_THAT(Logged(LogLevel::Info), Contains("received items [[1002, 2],[1001, 1]]"));
    EXPECT_TRUE(Zone().CanStart());
    // A single "espge" shows that the end was reported once.
    EXPECT_EQ(Rounds(), "espgs espge ");

    StartRound();
    EXPECT_EQ(Score->Text(), "0");
    EXPECT_FALSE(Hurry->IsActive());
}

TEST_F(HuntTest, ARoundCanBeLeftInSeveralWays) {
    EnterZone();
    Service->GameQuit();
    EXPECT_EQ(Rounds(), "") << "there was none";
    StartRound();
    Service->GameQuit();
    EXPECT_FALSE(IsHudOn());
    EXPECT_EQ(Rounds(), "espgs espgq ");

    StartRound();
    // The round survives a change to a listed theme, 7, and ends with one that is not listed, 8.
    Zone()._availableInThemes = {7};
    Zone().ThemeChanged(7);
    EXPECT_TRUE(Zone().IsGameRunning());
    Zone().ThemeChanged(8);
    EXPECT_FALSE(Zone().IsGameRunning());
    EXPECT_TRUE(Zone().CanStart());

    StartRound();
    Destroy(Zone().Node());
    Turn(Frame);
    EXPECT_FALSE(IsHudOn());
    // Three rounds began, but just the one left through GameQuit sent "espgq". The change of theme
    // and the destroyed zone send nothing.
    EXPECT_EQ(Rounds(), "espgs espgq espgs espgs ") << "of these the server knows itself";
    EXPECT_THAT(Logged(LogLevel::Exception), Each(HasSubstr("Localization key")))
        << "there are no texts here";
}

TEST_F(HuntTest, ARoundEndsAfterTenSecondsOutsideTheZone) {
    EnterZone();
    StartRound();
    MoveZone(true);
    EXPECT_TRUE(Warning->IsActive());
    EXPECT_FALSE(Zone().CanStart()) << "hits do not count there";
    // 18 steps of half a second are 9 seconds, just short of the limit, so the return comes in
    // time.
    Turn(0.5, 18);
    MoveZone(false);
    EXPECT_FALSE(Warning->IsActive());

    // With a new HUD the time begins anew.
    MoveZone(true);
    Turn(0.5, 18);
    ReplaceHud();
    EXPECT_TRUE(Warning->IsActive());
    // 18 seconds outside in all, but 9 since the new HUD came, so the round goes on. The next 2
    // seconds pass the limit.
    Turn(0.5, 18);
    EXPECT_TRUE(Zone().IsGameRunning());
    Turn(0.5, 4);
    EXPECT_FALSE(Zone().IsGameRunning());
    EXPECT_FALSE(Warning->IsActive());

    // The next round does not continue the warning.
    MoveZone(false);
    StartRound();
    EXPECT_FALSE(Warning->IsActive());
    // 12 seconds are longer than the limit, so a countdown left over from the last round would end
    // this one.
    Turn(0.5, 24);
    EXPECT_TRUE(Zone().IsGameRunning());
    // Staying outside too long is reported to the server as quitting, with "espgq".
    EXPECT_EQ(Rounds(), "espgs espgq espgs ");
}

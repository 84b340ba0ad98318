/*
 * Checks the record board and the camera ride to the champion. The portrait generator sits on an
 * inactive node, so a requested portrait stays pending until a test hands in a texture itself. A
 * record enters through Service, its portrait goes straight to the high score model, and Shown
 * reads back what a board displays. The ride is judged by two signs together: which camera is
 * current and whether the HUD has hidden its controls.
 */
#include "activities/shooter/highscore/HighScoreView.h"
#include "activities/ZombiesTest.h"
#include "engine/scene/Scene.h"
#include "player/hud/HUDService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using PlayerThumbGenerator::PlayerThumbGeneratorController;
using PlayerThumbGenerator::PlayerThumbService;
using Shooter::ChampionCamera;
using Shooter::HighScore::HighScoreView;
using Utils::ServiceLocator;

namespace {

class ChampionTest : public ZombiesTest {
protected:
    ChampionTest() {
        // Takes requests for portraits, but is never awake to serve them.
        SceneNode& studio = NewNode("Studio");
        studio.SetActive(false);
        const auto portraits = Make<PlayerThumbService>();
        portraits->SetCurrentGenerator(studio.Add<PlayerThumbGeneratorController>());
        ServiceLocator::Add(portraits);
    }

    // Wires the references that the view reads. The score passes through the pattern, so 40
    // becomes "40 points".
    static HighScoreView& AddBoard() {
        SceneNode& node = NewNode("Board");
        auto& board = node.Add<HighScoreView>();
        board._playerThumb = node.AddChild("Portrait").Add<SpriteRenderer>();
        board._score = node.AddChild("Score").Add<WorldText>();
        board._playerName = node.AddChild("Name").Add<WorldText>();
        board._emptyState = node.AddChild("Nobody yet");
        board._scoreKey = {"", "{0} points"};
        return board;
    }

    // The user id returns in the id of the portrait request: a record of "u7" is completed by
    // Deliver("HighScore_u7").
    void ReceiveRecord(const char* user, const char* nickname, int score) const {
        Server::Generated::UpdateRoomHighScore record;
        record.set_userid(user);
        record.set_score(score);
        record.mutable_avatar()->set_nickname(nickname);
        Service->ReceiveHighScore(record);
    }

    // Delivers the portrait that was requested under this id.
    Handle<Texture> Deliver(const std::string& id) const {
        const auto picture = Make<Texture>(Image(2, 4));
        Service->ShooterGameController()->HighScoreController()->Model()->ReceiveThumb(id, picture);
        // The local reference ends here. The caller gets a Handle, which tests false once nothing
        // keeps the texture, so it can show when the picture is released.
        return picture;
    }

    static std::string Shown(const HighScoreView& board) {
        // Exactly one of the portrait and the empty state must be active; each call checks this
        // before it reads the texts.
        EXPECT_NE(board._playerThumb->Node().IsActive(), board._emptyState->IsActive());
        return board._emptyState->IsActive() ? board._emptyState->Name()
                                             : board._playerName->Text() + ": " + board._score->Text();
    }
};

}

TEST_F(ChampionTest, BoardsShowTheRecordOnceItsPortraitIsThere) {
    EnterZone();
    const HighScoreView& first = AddBoard();
    Turn(Frame);
    EXPECT_EQ(Shown(first), "Nobody yet");
    ReceiveRecord("u7", "<b>Ana</b>", 40);
    EXPECT_EQ(Shown(first), "Nobody yet");
    const Handle<Texture> ana = Deliver("HighScore_u7");
    EXPECT_EQ(Shown(first), "<b>Ana</b>: 40 points");
    EXPECT_FALSE(first._playerName->Style().HasTags) << "Players choose their names.";
    HighScoreView& second = AddBoard();
    // This board came after the delivery, so it must find the finished record without a new
    // message.
    Turn(Frame);
    EXPECT_EQ(Shown(second), "<b>Ana</b>: 40 points");

    ReceiveRecord("u8", "Bob", 50);
    // Bob's record is pending now, so a picture under the former id must change nothing.
    Deliver("HighScore_u7");
    EXPECT_EQ(Shown(first), "<b>Ana</b>: 40 points") << "Bob must not get another one's face.";
    // One listening board goes away before the portrait arrives; the other must still be updated.
    DestroyNow(second.Node());
    Deliver("HighScore_u8");
    EXPECT_EQ(Shown(first), "Bob: 50 points");
    Turn(Frame);
    EXPECT_FALSE(ana) << "Nobody needs the former portrait.";
}

TEST_F(ChampionTest, TheRideToTheChampionAlwaysEndsWithTheFormerCamera) {
    Enter();
    SceneNode& hud = NewNode("HUD");
    const Handle<SceneNode> controls = hud.AddChild("Controls");
    auto& layout = hud.Add<HUD::HUDController>();
    layout._cinematicState._objectsToDeactivate = {controls};
    ServiceLocator::Get<HUD::HUDService>()->RegisterHUD(layout);
    const auto players = Cameras->GetCurrentCamera();
    ASSERT_TRUE(players);

    auto& track = NewNode("Track").Add<DollyTrack>();
    track._points = {{0, 2, 0}, {10, 2, 0}};
    SceneNode& node = NewNode("Champion");
    // Off while its parts are wired, so that they start with their references set.
    node.SetActive(false);
    auto& camera = node.Add<VirtualCamera>();
    auto& cart = node.Add<DollyCart>();
    cart._track = track;
    auto& champion = node.Add<ChampionCamera>();
    champion._zoomCamera = camera;
    champion._zoomCart = cart;
    node.SetActive(true);
    // The champion's camera switches its own node off again until a ride starts.
    EXPECT_FALSE(node.IsActive());
    // Controls must be hidden exactly while the champion's camera is current, so a half-finished
    // change of state fails here at once.
    const auto isRiding = [&] {
        EXPECT_NE(controls->IsActive(), Cameras->GetCurrentCamera() == camera);
        EXPECT_TRUE(Cameras->GetCurrentCamera()->IsOn());
        return !controls->IsActive();
    };

    Service->StartZoomRoutine();
    EXPECT_TRUE(isRiding());
    Turn(0.1, 10);
    // After 1 second the cart is about halfway along the 10 units of track.
    EXPECT_NEAR(node.Transform().Position().x, 5, 0.6f);
    Turn(0.1, 28);
    EXPECT_NEAR(node.Transform().Position().x, 10, 1e-3f);
    EXPECT_TRUE(isRiding());
    // The ride still runs after 3.8 seconds and is over after 4.2.
    Turn(0.1, 4);
    EXPECT_FALSE(isRiding());
    EXPECT_EQ(Cameras->GetCurrentCamera(), players);

    // Another camera takes over during the ride.
    Service->StartZoomRoutine();
    Turn(0.1, 5);
    SceneNode& seat = NewNode("Seat");
    seat.SetActive(false);
    auto& other = seat.Add<VirtualCamera>();
    Cameras->RequestCameraChange(other);
    EXPECT_TRUE(controls->IsActive());
    // Control must return to the players' camera, not to the interrupted ride.
    Cameras->TurnOffCamera(other);
    EXPECT_EQ(Cameras->GetCurrentCamera(), players);
    EXPECT_FALSE(isRiding());

    // The zone is destroyed during the ride.
    Service->StartZoomRoutine();
    EXPECT_TRUE(isRiding());
    DestroyNow(node);
    EXPECT_TRUE(players->IsOn());
    EXPECT_FALSE(isRiding());
    // Without a champion's camera a start must leave the controls and the current camera alone.
    Service->StartZoomRoutine();
    EXPECT_FALSE(isRiding());
}

#include "activities/shooter/ShooterGameService.h"
#include "activities/shooter/ui/ShooterGameScreenBehavior.h"
#include "boot/InWorldTest.h"
#include "content/sounds/Sounds.h"
#include "player/hud/HUDService.h"
#include "player/shooter/AWeapon.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Shooter::ShooterGameController;
using Shooter::ShooterGameService;
using Shooter::UI::ShooterGameScreenBehavior;

namespace {

// The screens of the hunt, without zombies.
class HuntScreensTest : public InWorldTest {
protected:
    // The amount and the points of a line.
    static std::string Line(const std::string& name) {
        return TextOf(name, "Amount") + " " + TextOf(name, "Points");
    }
};

}

TEST_F(HuntScreensTest, AfterARoundItsResultAndTheRewardTrackAreShown) {
    const Task<> result = ShooterGameScreenBehavior::ShowGameResultScreen({80, 10, 2, 1});
    WaitForScreen("Result of a hunt");
    EXPECT_TRUE(IsHeard(AssetOf(Content::BuildClosingBell)));
    EXPECT_EQ(TextOf("Score"), "Score: 75");
    EXPECT_EQ(Line("HuntSleepwalkers"), "10 50 pts");
    EXPECT_EQ(Line("HuntBigSleepwalkers"), "02 30 pts");
    EXPECT_EQ(Line("HuntNaps"), "01 -05 pts");
    EXPECT_EQ(TextOf("Record"), "Points short of the record: 5");
    EXPECT_FALSE(result.IsCompleted());
    Type({"escape"});
    WaitForScreen("HUD");
    EXPECT_TRUE(result.IsCompleted()) << "also without the button";

    ShooterGameScreenBehavior::ShowGameResultScreen({0, 0, 0, 3}).Forget();
    WaitForScreen("Result of a hunt");
    EXPECT_EQ(TextOf("Record"), "Nobody holds the record yet. Will it be you?");
    Press("Close");
    WaitForScreen("HUD");

    const Task<> rewards = ShooterGameScreenBehavior::ShowRewardTrackScreen(100, 200);
    WaitForScreen("Rewards of a hunt");
    EXPECT_FALSE(CanPress("Close"));
    EXPECT_TRUE(Find("Locked"));
    EXPECT_FALSE(Find("Unlocking"));
    TurnUntil([] { return static_cast<bool>(Find("Unlocking")); }, SecondsPerFrame);
    EXPECT_FALSE(CanPress("Close")) << "not all points are there";
    Press("Close");
    WaitForScreen("HUD");
    EXPECT_TRUE(rewards.IsCompleted());

    ShooterGameScreenBehavior::ShowRewardTrackScreen(200, 200).Forget();
    WaitForScreen("Rewards of a hunt");
    std::string consolation;
    TurnUntil(
        [&] {
            const bool isOver = CanPress("Close");
            if (!isOver)
                consolation = TextOf("Points", "Text");
            return isOver;
        },
        SecondsPerFrame);
    EXPECT_THAT(consolation, testing::StartsWith("Well splashed!"));
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(HuntScreensTest, AThemeWithoutTheHuntEndsTheRoundWithAMessage) {
    constexpr int Winter = 800'003;
    const auto game = ServiceLocator::Get<GameController>();
    const auto changeTheme = [&](int theme) {
        game->ThemeChanged(theme);
        TurnUntil([&] { return game->CurrentTheme() == theme; }, SecondsPerFrame);
    };
    changeTheme(Winter);
    if (!ServiceLocator::TryGet<ShooterGameService>())
        ServiceLocator::Add(
            Make<ShooterGameService>(std::vector<Handle<Entities::Behaviours::EntityBehaviour>>(), nullptr,
                ServiceLocator::Get<ConnectionController>(), game));
    Thing("Snow").AddChild("Zone").Add<ShooterGameController>()._availableInThemes = {Winter};
    Turn(SecondsPerFrame, 2);
    ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
    EXPECT_TRUE(Find("Hunt"));

    changeTheme(GameController::DEFAULT_SERVER_ID);
    WaitForScreen("Message");
    EXPECT_EQ(TextOf("Title"), "Theme changed!");
    EXPECT_FALSE(Find("Hunt"));
    Press("Continue");
    WaitForScreen("HUD");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(HuntScreensTest, AWeaponInTheHandReplacesTheHotBar) {
    EXPECT_FALSE(Find("Armed"));
    constexpr int WaterPistol = 100'023;
    Player().Hold(WaterPistol, Player::LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([] { return static_cast<bool>(Find("Armed")); }, SecondsPerFrame);
    EXPECT_FALSE(Find("Hot bar"));
    const auto button = Find("Weapons")->Children().front()->Get<TweenButton>();
    EXPECT_TRUE(button->Selected());
    Press("Away");
    TurnUntil([] { return static_cast<bool>(Find("Hot bar")); }, SecondsPerFrame);
    EXPECT_FALSE(Find("Armed"));
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(HuntScreensTest, AnAimingPlayerSeesHisWeaponBesideHisHead) {
    constexpr int WaterPistol = 100'023;
    Player().Hold(WaterPistol, Player::LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([] { return static_cast<bool>(Find("Armed")); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 60);
    constexpr float HeadRadius = 0.25f;
    const Vector3 head = Player().Root()->FindDescendant("Head")->Transform().ToWorld({0, 0.2f, 0});
    const Vector3 eye = Camera::Main()->Transform().Position();
    const Vector3 sight =
        Normalized(FindAny<Shooter::Weapon::AWeapon>()->Transform().ToWorld({0, 0.16f, 0}) - eye);
    const Vector3 toHead = head - eye;
    EXPECT_GT(Length(toHead - sight * Dot(toHead, sight)), HeadRadius);
}

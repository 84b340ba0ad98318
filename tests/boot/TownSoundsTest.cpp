#include "boot/InWorldTest.h"
#include "content/sounds/Sounds.h"
#include "player/health/PlayerSounds.h"

using namespace Engine;

namespace {

class TownSoundsTest : public InWorldTest {
protected:
    TownSoundsTest()
        : InWorldTest(Entry::Later) {}

    // The source that plays the clip, or none.
    static Handle<AudioSource> SourceOf(std::string_view clip) {
        for (const auto& source : FindAll<AudioSource>()) {
            if (source->IsPlaying() && source->_clip->Name() == clip)
                return source;
        }
        return nullptr;
    }

    void ChangeTheme(int id) {
        const auto game = ServiceLocator::Get<GameController>();
        game->ThemeChanged(id);
        TurnUntil([&] { return game->CurrentTheme() == id; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 5);
    }
};

TEST_F(TownSoundsTest, TheMusicOfTheFirstScreenGoesOnInTheTownWhereBirdsSingByDay) {
    Begin();
    TurnUntil([] { return static_cast<bool>(SourceOf("Promenade")); }, SecondsPerFrame);
    // Music that is started anew has its own pitch.
    SourceOf("Promenade")->_pitch = 0.99f;
    EnterWorld();
    EXPECT_EQ(SourceOf("Promenade")->_pitch, 0.99f);
    const float outdoors = SourceOf("Birds")->_volume;
    StandBefore(Thing("CoffeeMachine"), {0, 0, 0});
    EXPECT_LT(SourceOf("Birds")->_volume, outdoors / 2) << "softer in a room";

    constexpr int WinterEvening = 800003;
    for (const int dark : {GameController::APOCALYPTIC_SERVER_ID, WinterEvening}) {
        ChangeTheme(dark);
        EXPECT_FALSE(SourceOf("Birds")) << dark;
    }
    TurnUntil([] { return static_cast<bool>(SourceOf("Winter walk")); }, SecondsPerFrame);
    EXPECT_FALSE(SourceOf("Promenade"));
    ChangeTheme(GameController::DEFAULT_SERVER_ID);
    EXPECT_TRUE(SourceOf("Birds"));
}

TEST_F(TownSoundsTest, ANewPlayerHearsNoFountainWhileHeChoosesHisName) {
    Begin();
    OpenNicknameScreen();
    const auto fountain = SourceOf("Murmur");
    ASSERT_TRUE(fountain);
    const Transform& ears = FindAny<AudioListener>()->Transform();
    EXPECT_LT(fountain->VolumeAt(Distance(fountain->Transform().Position(), ears.Position())), 0.1f);
}

TEST_F(TownSoundsTest, HitsAndNapsAreHeard) {
    Begin();
    EnterWorld();
    Quenlow::Zimbary::Gameplay::Player::PlayHitSound().Forget();
    Quenlow::Zimbary::Gameplay::Player::PlayDeathSound().Forget();
    for (const auto build : {Content::BuildOuch, Content::BuildDozing})
        TurnUntil([&] { return IsHeard(AssetOf(build)); }, SecondsPerFrame);
}

}

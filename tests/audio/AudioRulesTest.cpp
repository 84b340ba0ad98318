/*
 * Runs the game's audio rules against a real audio service: which sounds may start, how long
 * loaded ones are kept, and how triggers and music choose what to play. The fixture's GameAudio
 * supplies the service, the limiter, the listener and the loading queue. A sound that is refused
 * shows as an empty handler, one that has nothing to play as a handler that has already ended.
 * Handles do not keep their objects alive, so they show when something has been released.
 */
#include "audio/AudioServiceExtensions.h"
#include "audio/events/SequencedAudioEvent.h"
#include "audio/GameAudio.h"
#include "audio/triggers/AudioEffectTrigger.h"
#include "audio/triggers/CarSoundEffectsController.h"
#include "audio/triggers/SpatialMusicTrigger.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace QLCore::AudioSystem;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::Zimbary::Gameplay::Audio;
using EventData::SimpleAudioEventData;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using testing::ElementsAre;

// A purely spatial sound, which can be heard up to 30 units away.
void BuildBell(SimpleAudioEventData& bell) {
    bell.Clip = GameAudio::MakeClip("Bell");
    bell.SpatialBlend = 1;
    bell.MAXDistance = 30;
}

// Stands for a file, which is loaded again after each release.
float ReadLength() {
    return 1.5f;
}

// The loaded length is ignored: the clip has the length that MakeClip gives it, and plays once
// unless a test sets Loop.
Ref<SimpleAudioEventData> MakeRing(float) {
    const auto ring = Make<SimpleAudioEventData>();
    ring->Clip = GameAudio::MakeClip("Ring");
    return ring;
}

Ref<SimpleAudioEventData> MakeNothing(float) {
    return Make<SimpleAudioEventData>();
}

class AudioRulesTest : public EngineTest {
protected:
    // As a member it is built after EngineTest and destroyed before it, so the engine still exists
    // when the service is disposed.
    GameAudio Audio;
};

TEST_F(AudioRulesTest, TheNumberOfEqualSoundsIsLimitedAndInaudibleOnesDoNotStart) {
    SceneNode& tower = NewNode("Tower");
    // This is exactly the bell's MAXDistance, which still counts as audible.
    tower.Transform().SetPosition({30, 0, 0});
    SimpleAudioEventData& bell = AssetOf(BuildBell);
    const auto play = [&] {
        return AudioServiceExtensions::PlayLimitedAudioEffect(
            *Audio.Service, *Audio.Limiter, bell, tower.Transform());
    };
    std::vector<AudioService::Handler> handlers;
    // Six equal sounds may play at a time. The seventh gets an empty handler until one of the six
    // is stopped.
    for (int i = 0; i < 6; ++i)
        handlers.push_back(play());
    EXPECT_TRUE(std::ranges::all_of(handlers, &IReadOnlyAudioEventHandler::IsPlaying));
    EXPECT_FALSE(play());
    Audio.Service->StopAudioEffect(handlers[2]);
    EXPECT_TRUE(play());

    for (const auto& handler : handlers)
        Audio.Service->StopAudioEffect(handler);
    // One bell, started after the stop above, still plays. The next refusal is therefore due to
    // the distance and not to the number.
    tower.Transform().SetPosition({31, 0, 0});
    EXPECT_FALSE(play());
    // Below a full spatial blend a part of the sound does not depend on the distance, so the
    // distance no longer prevents it.
    bell.SpatialBlend = 0.9f;
    EXPECT_TRUE(play()) << "it can be heard everywhere";
}

TEST_F(AudioRulesTest, APlayingSoundStaysAudibleALittleFartherAway) {
    struct Case {
        float Distance;
        bool IsAudible, IsStillAudible;
    };

    for (const auto& [distance, isAudible, isStillAudible] :
        {Case{30, true, true}, Case{30.1f, false, true}, Case{32, false, true}, Case{32.1f, false, false}}) {
        // With a range of 30 a sound may start up to 30, but one that plays still counts as
        // audible at 32 and not at 32.1. The gap keeps a sound at the border from ending and
        // starting again with small movements.
        EXPECT_EQ(Audio.Limiter->IsAudible({0, distance, 0}, 30), isAudible) << distance;
        EXPECT_EQ(Audio.Limiter->IsStillAudible({0, distance, 0}, 30), isStillAudible) << distance;
    }
    Audio.Listener.SetActive(false);
    EXPECT_TRUE(Audio.Limiter->IsAudible({0, 1000, 0}, 30)) << "nobody listens";
}

TEST_F(AudioRulesTest, TheLimiterCountsRealSecondsAndAllSoundsTogether) {
    Audio.LimiterConfig->MaxInstancesPerSound = 1;
    Audio.LimiterConfig->MaxConcurrentSounds = 2;
    // Scaled time stands still, so only real time can free a place below.
    Clock::SetTimeScale(0);
    const auto step = GameAudio::MakeClip("Step"), splash = GameAudio::MakeClip("Splash"),
               thud = GameAudio::MakeClip("Thud");
    const auto canPlay = [&](const Ref<AudioClip>& clip) {
        return Audio.Limiter->CanPlay(*clip, Vector3(0), 30);
    };
    Audio.Limiter->Register(*step, 1.5);
    EXPECT_FALSE(canPlay(step));
    EXPECT_TRUE(canPlay(splash));
    EXPECT_TRUE(canPlay(splash)) << "asking counts for nothing";
    Audio.Limiter->Register(*splash, 3);
    // Step and Splash take both places, so Thud is refused although it does not play itself.
    EXPECT_FALSE(canPlay(thud));
    Turn(1.4);
    EXPECT_FALSE(canPlay(step));
    // Now 1.51 seconds have passed, more than the 1.5 of Step, while Splash with its 3 seconds
    // still takes one of the two places.
    Turn(0.11);
    EXPECT_TRUE(canPlay(step));
}

TEST_F(AudioRulesTest, ALoadedEffectIsReleasedWhenItHasEnded) {
    using Asset = AddressableAsset<SimpleAudioEventData>;
    const auto play = [this](const Asset& asset) {
        return Await(AudioServiceExtensions::PlayAudioEffect(Audio.Service, asset));
    };
    auto handler = play({ReadLength, MakeRing});
    const Handle<EventData::AAudioEventData> ring = handler->AudioEventData();
    EXPECT_TRUE(handler->IsPlaying());
    // The test must not hold the sound itself, or the handle could not show when the others let go
    // of it.
    handler = nullptr;
    Turn();
    EXPECT_TRUE(ring);
    // The service counts whole seconds, so the clip of 1.5 seconds ends after 2.
    Turn(2.1, 2);
    EXPECT_FALSE(ring);

    handler = play({ReadLength, MakeNothing});
    const Handle<EventData::AAudioEventData> nothing = handler->AudioEventData();
    EXPECT_FALSE(handler->IsPlaying());
    handler = nullptr;
    Turn();
    EXPECT_FALSE(nothing);
    EXPECT_FALSE(play({}));
}

TEST_F(AudioRulesTest, ALoadedEffectDoesNotPlayIfItsObjectHasBeenDestroyed) {
    SceneNode& bird = NewNode("Bird");
    const auto playing = AudioServiceExtensions::PlayAudioEffect(
        Audio.Service, AddressableAsset<SimpleAudioEventData>{ReadLength, MakeRing}, bird.Transform());
    // The load must still be under way here, or the sound would have started before the bird is
    // destroyed.
    ASSERT_FALSE(playing.IsCompleted());
    DestroyNow(bird);
    EXPECT_FALSE(Await(playing));
    EXPECT_EQ(GameAudio::Playing(), "");
}

TEST_F(AudioRulesTest, BackgroundMusicThatPlaysAlreadyGoesOn) {
    const auto walk = MakeRing(0), dance = MakeRing(0);
    const auto play = [&](EventData::AAudioEventData& music) {
        AudioServiceExtensions::ContinueBackgroundMusic(*Audio.Service, music);
        return FindAny<AudioSource>();
    };
    walk->Loop = dance->Loop = true;
    // The changed volume is a mark: starting the music anew sets it to 1, as happens below after
    // the other piece has played.
    play(*walk)->_volume = 0.5f;
    EXPECT_EQ(play(*walk)->_volume, 0.5f);
    EXPECT_EQ(play(*dance)->_clip, dance->Clip);
    EXPECT_EQ(play(*walk)->_volume, 1);
    Audio.Service->StopAllBackgroundMusic();
    // The piece played last, but after the stop it has to start again instead of being taken for
    // one that goes on.
    EXPECT_TRUE(play(*walk)->IsPlaying());
    EXPECT_EQ(FindAll<AudioSource>().size(), 1);
}

TEST_F(AudioRulesTest, ASequenceContinuesWithItsNextClipForEachTrigger) {
    const auto sequence = Make<SequencedAudioEvent>();
    sequence->SetName("Steps");
    EXPECT_FALSE(Audio.Service->PlayAudioEffect(*sequence)->IsPlaying());
    EXPECT_THAT(Logged(LogLevel::Error),
        ElementsAre("[Audio Service] The audio event Steps is missing the audios clips reference"));

    sequence->_clips = {GameAudio::MakeClip("0"), GameAudio::MakeClip("1"), GameAudio::MakeClip("2")};
    std::string played;
    for (int i = 0; i < 4; ++i) {
        // Each round has a new trigger, so the position must be kept by the sequence they share.
        // With three clips the fourth round is back at "0".
        auto& trigger = NewNode("Drum").Add<AudioEffectTrigger>();
        trigger._audioData = sequence;
        Turn();
        played += GameAudio::Playing();
        DestroyNow(trigger.Node());
    }
    EXPECT_EQ(played, "0 1 2 0 ") << "and each ends with its trigger";
}

TEST_F(AudioRulesTest, AnEngineSoundPlaysOnceAtATimeWithItsOwnPitch) {
    auto& engine = NewNode("Car").Add<CarSoundEffectsController>();
    engine._audioData = Ref(&AssetOf(BuildBell));
    Turn();
    // While nothing plays, the pitch is not taken over and reads 1.
    engine.SetPitch(2);
    EXPECT_EQ(engine.Pitch(), 1);
    engine.Play();
    engine.Play();
    EXPECT_EQ(FindAll<AudioSource>().size(), 1);
    engine.SetPitch(2);
    EXPECT_EQ(engine.Pitch(), 2);
    EXPECT_EQ(engine.AudibleDistance(), 30);
    engine.Stop();
    EXPECT_FALSE(engine.IsPlaying());
}

}

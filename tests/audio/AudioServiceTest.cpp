/*
 * Tests the audio service as its users see it: they start a sound through one of three ways, for
 * effects, background music or spatial music, and get a handler that tells its state and source.
 * Sources come from a pool and go back when a sound ends, so many tests count those in use to find
 * one that was not returned. Settings have to be registered before Init, which loads them. Time
 * passes only through Turn, with the seconds of a frame and the number of frames.
 */
#include "audio/AudioService.h"
#include "audio/events/CompositeAudioEventData.h"
#include "audio/events/RandomAudioEventData.h"
#include "audio/events/SimpleAudioEventData.h"
#include "engine/content/ContentStore.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace QLCore::AudioSystem;
using namespace EventData;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

void BuildMixer(AudioMixer&) {}

void BuildSettings(AudioServiceSettings& settings) {
    // AssetOf gives the same mixer for the same builder, so a test can later read the values that
    // the service has set in it.
    AudioMixer& mixer = AssetOf(BuildMixer);
    mixer.AddGroup("All", "All");
    settings.GeneralVolumeExposedKey = "All";
    settings.AudioEffectsMixerData = {mixer.AddGroup("Effects", "Effects"), "Effects"};
    settings.BackgroundMusicMixerData = {mixer.AddGroup("Music", "Music"), "Music"};
    settings.InitialObjectPoolSize = 2;
    // The test of handlers that start new sounds needs all three of these sources at once.
    settings.MaxObjectPoolSize = 3;
}

Ref<AudioClip> Clip(float seconds) {
    SoundData data{1, 1000, {}};
    // A thousand samples make a second, so 1.2 seconds give 1200 of them.
    data.Samples.resize(static_cast<std::size_t>(seconds * 1000));
    return Make<AudioClip>(std::move(data), "Silence");
}

// A minute is longer than most tests let pass, so a sound of the default length ends there only if
// something stops it.
Ref<SimpleAudioEventData> Sound(float seconds = 60) {
    const auto sound = Make<SimpleAudioEventData>();
    sound->SetName("Bang");
    sound->Clip = Clip(seconds);
    return sound;
}

class AudioServiceTest : public EngineTest {
protected:
    AudioServiceTest() {
        // The settings must be there before Init, which fails without them.
        Part<ContentStore>().Register(AudioServiceSettings::Key, BuildSettings);
        // Init without a listener resolver logs one warning. The tests that count warnings expect
        // just this one.
        _service->Init(nullptr);
    }

    // A test may have disposed the service already, so Dispose has to bear a second call.
    ~AudioServiceTest() override { _service->Dispose(); }

    // The sources that are taken from the pool.
    static int SourcesInUse() { return static_cast<int>(FindAll<AudioSource>().size()); }

    // The volume that a piece of background music has at the moment.
    static float VolumeOf(const AudioService::Handler& music) { return music->GetAudioSource()->_volume; }

    const Ref<AudioService> _service = Make<AudioService>();
};

// The time is the delay plus the clip's length, rounded up to whole seconds. A low pitch stretches
// the clip: 1 second at 0.25 takes 4. A high one does not shorten it: 1.2 seconds at pitch 2 still
// take 2, not 1. A length of exactly 2 stays 2.
TEST_F(AudioServiceTest, AnEffectEndsAfterWholeSecondsOfDelayAndClip) {
    struct Case {
        float Clip, Delay, Pitch;
        int Seconds;
    };

    for (const auto [clip, delay, pitch, seconds] : std::vector<Case>{
             {1.2f, 0, 1, 2}, {1.2f, 2, 1, 4}, {1, 0, 0.25f, 4}, {1.2f, 0, 2, 2}, {2, 0, 1, 2}}) {
        const auto sound = Sound(clip);
        sound->DelaySeconds = delay;
        sound->Pitch = {pitch, pitch};
        int finished = 0;
        const auto handler = _service->PlayAudioEffect(*sound);
        handler->OnFinish().Subscribe([&] { ++finished; });
        // The two turns check a tenth of a second before the expected end and a tenth after it.
        Turn(seconds - 0.1);
        EXPECT_TRUE(handler->IsPlaying()) << clip << " " << delay << " " << pitch;
        EXPECT_EQ(SourcesInUse(), 1);
        Turn(0.2);
        EXPECT_EQ(handler->State(), AudioEventState::Finished) << clip << " " << delay << " " << pitch;
        // The end is reported once, and by then the source is back in the pool.
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(SourcesInUse(), 0);
    }
}

TEST_F(AudioServiceTest, ALoopEndsOnlyWhenItIsStopped) {
    const auto sound = Sound(1);
    sound->Loop = true;
    const auto handler = _service->PlayAudioEffect(*sound);
    // The clip lasts one second, so without the loop it would have ended long before.
    Turn(100);
    EXPECT_TRUE(handler->IsPlaying());
    EXPECT_TRUE(handler->IsLooping());
    _service->SetAudioVolume(handler, 0.3f);
    EXPECT_EQ(handler->GetAudioSource()->_volume, 0.3f);
    const auto music = _service->PlayBackgroundMusic(*sound, false);
    // The handler belongs to the background music, so the call for effects leaves it alone.
    _service->StopAudioEffect(music);
    EXPECT_TRUE(music->IsPlaying()) << "that is for another player to stop";
    _service->StopAudioEffect(handler);
    // Stopping a sound again or stopping nothing has no effect and logs nothing.
    _service->StopAudioEffect(handler);
    _service->StopAudioEffect(nullptr);
    EXPECT_FALSE(handler->IsPlaying());
    // The remaining source is that of the music.
    EXPECT_EQ(SourcesInUse(), 1);
    EXPECT_THAT(Logged(LogLevel::Warning), testing::SizeIs(1)) << "the one about the resolver";
}

TEST_F(AudioServiceTest, ASoundFollowsItsObjectAndEndsWithIt) {
    SceneNode& drum = NewNode("Drum");
    const auto handler = _service->PlayAudioEffect(*Sound(), drum.Transform());
    const auto other = _service->PlayAudioEffect(*Sound(), drum.Transform());
    drum.Transform().SetPosition({1, 2, 3});
    Turn();
    EXPECT_EQ(handler->GetAudioSource()->Transform().Position(), Vector3(1, 2, 3));
    // Two sounds share the drum. Ending one must not cut the other's tie to it, which the next
    // step needs.
    _service->StopAudioEffect(other);
    // Switching the object off ends its sound just as destroying it does below, and the source
    // returns in both cases.
    drum.SetActive(false);
    EXPECT_FALSE(handler->IsPlaying());
    EXPECT_EQ(SourcesInUse(), 0);

    drum.SetActive(true);
    const auto last = _service->PlayAudioEffect(*Sound(), drum.Transform());
    DestroyNow(drum);
    EXPECT_FALSE(last->IsPlaying());
    EXPECT_EQ(SourcesInUse(), 0);
}

// Three kinds of sounds without a clip go through the three ways of playing. Each gives a handler
// that has ended, and no source stays in use.
TEST_F(AudioServiceTest, ASoundWithoutAClipHasEndedAtOnce) {
    const auto simple = Sound();
    simple->Clip = nullptr;
    const auto random = Make<RandomAudioEventData>();
    random->SetName("Steps");
    for (const Ref<AAudioEventData>& sound : {Ref<AAudioEventData>(simple), Ref<AAudioEventData>(random),
             Ref<AAudioEventData>(Make<CompositeAudioEventData>())}) {
        EXPECT_FALSE(_service->PlayAudioEffect(*sound)->IsPlaying());
        EXPECT_FALSE(_service->PlayBackgroundMusic(*sound, true)->IsPlaying());
        EXPECT_FALSE(_service->PlaySpatialMusic(*sound, NewNode("Radio").Transform())->IsPlaying());
    }
    EXPECT_EQ(SourcesInUse(), 0);
    const std::string bang = "[Audio Service] The audio event Bang is missing the audio clip reference";
    const std::string steps = "[Audio Service] The audio event Steps is missing the audios clips reference";
    // The simple and the random sound log one error for each way of playing, six in all. The
    // composite without entries logs none.
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre(bang, bang, bang, steps, steps, steps));
    EXPECT_THAT(Logged(LogLevel::Warning), testing::SizeIs(1));
}

TEST_F(AudioServiceTest, MixerGroupAndDelayAreThoseOfTheRequestedSound) {
    const auto settings = AudioServiceSettings::Load();
    const auto inner = Sound();
    // The inner sound brings its own mixer group and delay, which must not leak into the outer one
    // that contains it.
    inner->AudioMixerOutput = settings->BackgroundMusicMixerData.AudioMixerGroup;
    inner->DelaySeconds = 5;
    const auto outer = Make<CompositeAudioEventData>();
    outer->Entries = {inner};
    outer->DelaySeconds = 1;
    // Played directly, the inner sound keeps the music group although it is played as an effect.
    EXPECT_EQ(_service->PlayAudioEffect(*inner)->GetAudioSource()->_output, inner->AudioMixerOutput);
    const auto handler = _service->PlayAudioEffect(*outer);
    // The outer sound has no group of its own and gets the one for effects.
    EXPECT_EQ(handler->GetAudioSource()->_output, settings->AudioEffectsMixerData.AudioMixerGroup);
    // The outer delay of 1 and the clip of 60 make 61. The inner delay of 5 is not added.
    EXPECT_EQ(handler->EventDurationInSeconds(), 61);
    EXPECT_EQ(handler->ClipLengthInSeconds(), 60);
    EXPECT_EQ(static_cast<const AudioEventHandler&>(*handler).ToString(),
        "Audio Event = \"\"\nSelected Clip = \"Silence\"\nEvent Duration = 61\nState = Playing");
}

TEST_F(AudioServiceTest, CustomCurvesApplyOnlyTogetherAndRemainOnTheSource) {
    AudioSource& source = NewNode("Source").Add<AudioSource>();
    const auto sound = Sound();
    sound->CustomRolloffAnimationCurve = Curve::Constant(0.5f);
    // One curve of the four is not enough, so the source keeps its empty one.
    sound->Configure(source);
    EXPECT_TRUE(source._customRolloffCurve.Keys().empty());
    // An empty curve counts as set. With these three the set is complete, and the rolloff curve is
    // applied as well.
    sound->SpreadAnimationCurve = sound->SpatialBlendAnimationCurve = sound->ReverbZoneMixAnimationCurve =
        Curve();
    sound->Configure(source);
    // A sound without curves of its own leaves those on the source as they are.
    Sound()->Configure(source);
    EXPECT_EQ(source._customRolloffCurve, Curve::Constant(0.5f));
    EXPECT_TRUE(source._spreadCurve.Keys().empty());
}

TEST_F(AudioServiceTest, BackgroundMusicReplacesOrJoinsAndGivesItsSourceBack) {
    const auto first = _service->PlayBackgroundMusic(*Sound(), false);
    // With true a piece joins the music that plays, with false it replaces it.
    const auto second = _service->PlayBackgroundMusic(*Sound(3), true);
    EXPECT_TRUE(first->IsPlaying());
    // The second piece lasts 3 seconds, so it has ended by itself while the first goes on with the
    // only source in use.
    Turn(3.5);
    EXPECT_FALSE(second->IsPlaying());
    EXPECT_EQ(SourcesInUse(), 1);
    const auto third = _service->PlayBackgroundMusic(*Sound(), false);
    EXPECT_FALSE(first->IsPlaying());
    EXPECT_TRUE(third->IsPlaying());
    _service->StopAllBackgroundMusic();
    EXPECT_EQ(SourcesInUse(), 0);
}

// The handlers start new music while the service is still stopping the old. Each old piece adds
// one new piece, and these have no handler, so the chain ends there.
TEST_F(AudioServiceTest, AHandlerOfASoundsEndMayStartAnotherSound) {
    const auto sound = Sound();
    AudioService::Handler next;
    for (int i = 0; i < 3; ++i) {
        _service->PlayBackgroundMusic(*sound, true)->OnFinish().Subscribe([&] {
            next = _service->PlayBackgroundMusic(*sound, true);
        });
    }
    _service->StopAllBackgroundMusic();
    // The stop applies to the music that played when it was called. What the handlers started goes
    // on, with one source for each of the three.
    EXPECT_TRUE(next->IsPlaying());
    EXPECT_EQ(SourcesInUse(), 3);
}

// Between MINDistance and MAXDistance the background music rises evenly to its own volume. At 15
// that is (15 - 5) / (25 - 5) = 0.5 of 0.5, thus 0.25. Nearer than 5 it is silent.
TEST_F(AudioServiceTest, NearbySpatialMusicFadesTheBackgroundMusicOut) {
    auto& ears = NewNode("Ears").Add<AudioListener>();
    const auto listenFrom = [&](float distance) {
        ears.Transform().SetPosition({distance, 0, 0});
        Turn(0, 2);
    };
    const auto background = Sound();
    background->Volume = 0.5f;
    const auto music = _service->PlayBackgroundMusic(*background, false);
    const auto radio = Sound();
    radio->MINDistance = 5;
    radio->MAXDistance = 25;
    const auto playing = _service->PlaySpatialMusic(*radio, NewNode("Radio").Transform());
    for (const auto& [distance, volume] : std::map<float, float>{{4, 0}, {15, 0.25f}, {25, 0.5f}}) {
        listenFrom(distance);
        EXPECT_FLOAT_EQ(VolumeOf(music), volume) << distance;
    }
    listenFrom(10);
    // The listener jumps from 10, where the volume is 5 / 20 of 0.5 = 0.125, to a place beyond the
    // range. There the volume is no longer changed.
    listenFrom(40);
    EXPECT_FLOAT_EQ(VolumeOf(music), 0.125f) << "what it had last";
    // Stopping the spatial music gives the background music its own volume back, whatever it had
    // before.
    _service->StopSpatialAudio(playing);
    Turn();
    EXPECT_FLOAT_EQ(VolumeOf(music), 0.5f);
    EXPECT_EQ(SourcesInUse(), 1);
}

TEST_F(AudioServiceTest, SpatialMusicIsAtItsObjectsPositionFromTheStart) {
    NewNode("Ears").Add<AudioListener>();
    const auto music = _service->PlayBackgroundMusic(*Sound(), false);
    // The pooled source was beside the listener before.
    SceneNode& far = NewNode("Far");
    far.Transform().SetPosition({1000, 0, 0});
    // If the source started beside the listener, the music would be turned down at once, and would
    // stay so because the object is out of range.
    _service->PlaySpatialMusic(*Sound(), far.Transform());
    Turn(0, 2);
    EXPECT_EQ(VolumeOf(music), 1);
}

TEST_F(AudioServiceTest, WithoutAFadingRangeTheBackgroundMusicReturnsAtOnce) {
    auto& ears = NewNode("Ears").Add<AudioListener>();
    const auto music = _service->PlayBackgroundMusic(*Sound(), false);
    const auto radio = Sound();
    // With equal distances there is nothing to fade over: the music is silent within 5 and has its
    // full volume beyond.
    radio->MINDistance = radio->MAXDistance = 5;
    _service->PlaySpatialMusic(*radio, NewNode("Radio").Transform());
    Turn(0, 2);
    EXPECT_EQ(VolumeOf(music), 0);
    ears.Transform().SetPosition({6, 0, 0});
    Turn();
    EXPECT_EQ(VolumeOf(music), 1);
    // A volume that is set by hand outside the range has to last, so the service must not write
    // its own in each frame.
    music->GetAudioSource()->_volume = 0.4f;
    Turn();
    EXPECT_EQ(VolumeOf(music), 0.4f) << "set once on leaving";
}

TEST_F(AudioServiceTest, VolumesAreDecibelsOfTheMixer) {
    const AudioMixer& mixer = AssetOf(BuildMixer);
    VolumeConfiguration& volumes = _service->VolumeConfiguration();
    volumes.SetBackgroundAudioVolume(0.5f);
    // Half the volume is 20 * log10(0.5) = -6.02 decibels.
    EXPECT_NEAR(*mixer.GetFloat("Music"), -6.02f, 0.01f);
    EXPECT_FLOAT_EQ(volumes.BackgroundAudioVolume(), 0.5f);
    EXPECT_FLOAT_EQ(volumes.AudioEffectsVolume(), 1);

    volumes.SetMuteBackgroundMusic(true);
    // Mute sets a very low but finite value, where the logarithm of zero would be minus infinity.
    EXPECT_NEAR(*mixer.GetFloat("Music"), -897, 1);
    // While the music is muted a new volume is ignored, so 0.5 is still there when the mute ends.
    volumes.SetBackgroundAudioVolume(0.9f);
    EXPECT_FLOAT_EQ(volumes.BackgroundAudioVolume(), 0.5f);
    volumes.SetMuteBackgroundMusic(false);
    EXPECT_NEAR(*mixer.GetFloat("Music"), -6.02f, 0.01f);
    volumes.SetGeneralVolume(0);
    EXPECT_NEAR(*mixer.GetFloat("All"), -897, 1);
}

TEST_F(AudioServiceTest, DisposingStopsEverything) {
    SceneNode& radio = NewNode("Radio");
    const std::vector<AudioService::Handler> handlers = {
        _service->PlayAudioEffect(*Sound(), radio.Transform()),
        _service->PlayBackgroundMusic(*Sound(), false),
        _service->PlaySpatialMusic(*Sound(), radio.Transform())};
    // One sound of each way plays, two of them tied to an object, and all three must end with the
    // service.
    _service->Dispose();
    Turn();
    for (const auto& handler : handlers)
        EXPECT_EQ(handler->State(), AudioEventState::Finished);
    EXPECT_FALSE(FindNode("[AudioSystem] SoftParenting"));
    _service->Dispose();
}

TEST_F(AudioServiceTest, WithoutSettingsThereIsNoService) {
    // The fixture's service has loaded its settings already, so a new one is made to meet the
    // empty key.
    Part<ContentStore>().Register(AudioServiceSettings::Key, ContentKey());
    EXPECT_THROW(Make<AudioService>()->Init(nullptr), KeyNotFoundError);
}

}

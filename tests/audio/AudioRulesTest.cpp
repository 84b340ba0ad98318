#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "audio/AudioServiceExtensions.h"
#include "audio/events/SequencedAudioEvent.h"
#include "audio/events/SimpleAudioEventData.h"
#include "audio/OxlundAudioListenerResolver.h"
#include "audio/triggers/AudioEffectTrigger.h"
#include "audio/triggers/CarSoundEffectsController.h"
#include "audio/triggers/SpatialMusicTrigger.h"
#include "engine/content/ContentStore.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace QLCore::AudioSystem;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::Zimbary::Gameplay::Audio;
using EventData::SimpleAudioEventData;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using testing::ElementsAre;

void BuildMixer(AudioMixer&) {}

void BuildAudioSettings(AudioServiceSettings& settings) {
    AudioMixer& mixer = AssetOf(BuildMixer);
    mixer.AddGroup("All", "All");
    settings.GeneralVolumeExposedKey = "All";
    settings.AudioEffectsMixerData = {mixer.AddGroup("Effects", "Effects"), "Effects"};
    settings.BackgroundMusicMixerData = {mixer.AddGroup("Music", "Music"), "Music"};
}

Ref<AudioClip> MakeClip(const std::string& name) {
    return Make<AudioClip>(SoundData{1, 1000, std::vector<std::int16_t>(1500)}, name);
}

// Heard from its place alone, up to 30 units away.
void BuildBell(SimpleAudioEventData& bell) {
    bell.Clip = MakeClip("Bell");
    bell.SpatialBlend = 1;
    bell.MAXDistance = 30;
}

// Loaded anew after each release.
float ReadLength() {
    return 1.5f;
}

Ref<SimpleAudioEventData> MakeRing(float) {
    const auto ring = Make<SimpleAudioEventData>();
    ring->Clip = MakeClip("Ring");
    return ring;
}

Ref<SimpleAudioEventData> MakeNothing(float) {
    return Make<SimpleAudioEventData>();
}

class AudioRulesTest : public EngineTest {
protected:
    AudioRulesTest() {
        Part<ContentStore>().Register(AudioServiceSettings::Key, BuildAudioSettings);
        Listener.Add<AudioListener>();
        const auto resolver = Make<OxlundAudioListenerResolver>();
        Service->Init(resolver);
        ServiceLocator::Add(Service);
        ServiceLocator::Add(Limiter = Make<AudioPlaybackLimiter>(Config, resolver));
        const auto queue = Make<AddressableLoadQueue>(Make<Rules::SmoothFramerateScalingRule>(10, 30, 5, 20));
        ServiceLocator::Add(queue);
        _pump = Make<AssetQueuePump>(queue);
        _pump->Start();
    }

    ~AudioRulesTest() override { Service->Dispose(); }

    SceneNode& Listener = NewNode("Listener");
    const Ref<AudioService> Service = Make<AudioService>();
    const Ref<AudioPlaybackLimiterConfig> Config = Make<AudioPlaybackLimiterConfig>();
    Ref<AudioPlaybackLimiter> Limiter;

private:
    Ref<AssetQueuePump> _pump;
};

TEST_F(AudioRulesTest, OnlySoManyOfOneSoundPlayAtOnceAndNoneOutOfHearing) {
    SceneNode& tower = NewNode("Tower");
    tower.Transform().SetPosition({30, 0, 0});
    SimpleAudioEventData& bell = AssetOf(BuildBell);
    const auto play = [&] {
        return AudioServiceExtensions::PlayLimitedAudioEffect(*Service, *Limiter, bell, tower.Transform());
    };
    std::vector<AudioService::Handler> handlers;
    for (int i = 0; i < 6; ++i)
        handlers.push_back(play());
    EXPECT_TRUE(std::ranges::all_of(handlers, &IReadOnlyAudioEventHandler::IsPlaying));
    EXPECT_FALSE(play());
    Service->StopAudioEffect(handlers[2]);
    EXPECT_TRUE(play());

    for (const auto& handler : handlers)
        Service->StopAudioEffect(handler);
    tower.Transform().SetPosition({31, 0, 0});
    EXPECT_FALSE(play());
    bell.SpatialBlend = 0.9f;
    EXPECT_TRUE(play()) << "it can be heard everywhere";
}

TEST_F(AudioRulesTest, APlayingSoundMayDriftALittleFartherThanItStarts) {
    struct Case {
        float Distance;
        bool IsAudible, IsStillAudible;
    };

    for (const auto& [distance, isAudible, isStillAudible] :
        {Case{30, true, true}, Case{30.1f, false, true}, Case{32, false, true}, Case{32.1f, false, false}}) {
        EXPECT_EQ(Limiter->IsAudible({0, distance, 0}, 30), isAudible) << distance;
        EXPECT_EQ(Limiter->IsStillAudible({0, distance, 0}, 30), isStillAudible) << distance;
    }
    Listener.SetActive(false);
    EXPECT_TRUE(Limiter->IsAudible({0, 1000, 0}, 30)) << "nobody listens";
}

TEST_F(AudioRulesTest, TheLimiterCountsRealSecondsAndAllSoundsTogether) {
    Config->MaxInstancesPerSound = 1;
    Config->MaxConcurrentSounds = 2;
    Clock::SetTimeScale(0);
    const auto step = MakeClip("Step"), splash = MakeClip("Splash"), thud = MakeClip("Thud");
    const auto canPlay = [&](const Ref<AudioClip>& clip) { return Limiter->CanPlay(*clip, Vector3(0), 30); };
    Limiter->Register(*step, 1.5);
    EXPECT_FALSE(canPlay(step));
    EXPECT_TRUE(canPlay(splash));
    EXPECT_TRUE(canPlay(splash)) << "asking counts for nothing";
    Limiter->Register(*splash, 3);
    EXPECT_FALSE(canPlay(thud));
    Turn(1.4);
    EXPECT_FALSE(canPlay(step));
    Turn(0.11);
    EXPECT_TRUE(canPlay(step));
}

TEST_F(AudioRulesTest, ALoadedEffectIsReleasedOnceItDoesNotPlay) {
    using Asset = AddressableAsset<SimpleAudioEventData>;
    const auto play = [this](const Asset& asset) {
        return Await(AudioServiceExtensions::PlayAudioEffect(Service, asset));
    };
    auto handler = play({ReadLength, MakeRing});
    const Handle<EventData::AAudioEventData> ring = handler->AudioEventData();
    EXPECT_TRUE(handler->IsPlaying());
    handler = nullptr;
    Turn();
    EXPECT_TRUE(ring);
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

TEST_F(AudioRulesTest, ASequenceGoesOnFromOneUserToTheNext) {
    const auto sequence = Make<SequencedAudioEvent>();
    sequence->SetName("Steps");
    EXPECT_FALSE(Service->PlayAudioEffect(*sequence)->IsPlaying());
    EXPECT_THAT(Logged(LogLevel::Error),
        ElementsAre("[Audio Service] The audio event Steps is missing the audios clips reference"));

    sequence->_clips = {MakeClip("0"), MakeClip("1"), MakeClip("2")};
    std::string played;
    for (int i = 0; i < 4; ++i) {
        auto& trigger = NewNode("Drum").Add<AudioEffectTrigger>();
        trigger._audioData = sequence;
        Turn();
        for (const auto& source : FindAll<AudioSource>())
            played += source->_clip->Name();
        DestroyNow(trigger.Node());
    }
    EXPECT_EQ(played, "0120") << "and each ends with its trigger";
}

TEST_F(AudioRulesTest, AnEngineSoundHasOnePlaybackAndItsOwnPitch) {
    auto& engine = NewNode("Car").Add<CarSoundEffectsController>();
    engine._audioData = Ref(&AssetOf(BuildBell));
    Turn();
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

#include "engine/audio/Sound.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

#include <sndfile.h>

namespace {

using namespace Engine;

constexpr double Frame = 0.05;

// A tone of 441 Hz.
SoundData Tone(float seconds, int channels = 1) {
    SoundData data{channels, 44100, {}};
    for (int i = 0; i < static_cast<int>(seconds * 44100); ++i) {
        for (int channel = 0; channel < channels; ++channel)
            data.Samples.push_back(static_cast<std::int16_t>(16000 * std::sin(i * 2 * 3.14159265 / 100)));
    }
    return data;
}

class SoundTest : public EngineTest {
protected:
    AudioSource& NewSource(float seconds = 10) {
        auto& source = NewNode("Radio").Add<AudioSource>();
        source._clip = Make<AudioClip>(Tone(seconds));
        return source;
    }

    // A spatial source at this position, with its full volume up to a distance of 10.
    AudioSource& NewSourceAt(const Vector3& position) {
        AudioSource& source = NewSource();
        source._spatialBlend = 1;
        source._minDistance = 10;
        source._maxDistance = 30;
        source._rolloffMode = AudioRolloffMode::Linear;
        source.Transform().SetPosition(position);
        source.Play();
        return source;
    }

    // The loudness on the left and on the right, after changes have settled.
    Vector2 Listen() {
        Turn(Frame, 4);
        const std::vector<float>& samples = Part<Sound>().MixedSamples();
        Vector2 sum(0);
        for (std::size_t i = 0; i + 1 < samples.size(); i += 2)
            sum += Vector2(samples[i] * samples[i], samples[i + 1] * samples[i + 1]);
        return samples.empty() ? sum : glm::sqrt(sum * 2.0f / static_cast<float>(samples.size()));
    }

    float Loudness() { return Length(Listen()); }

    // How often in a second the sound has crossed zero upwards, during the last frame.
    static double Frequency() {
        const std::vector<float>& samples = Part<Sound>().MixedSamples();
        int crossings = 0;
        for (std::size_t i = 2; i < samples.size(); i += 2)
            crossings += samples[i - 2] < 0 && samples[i] >= 0;
        return crossings / Frame;
    }
};

TEST_F(SoundTest, PlaysForAsLongAsTheClipTakes) {
    AudioSource& source = NewSource(1);
    source.Play(0.5f);
    EXPECT_TRUE(source.IsPlaying());
    Turn(0.4);
    EXPECT_EQ(Part<Sound>().MixedSamples(), std::vector<float>(Part<Sound>().MixedSamples().size(), 0))
        << "not yet";
    Turn(1);
    EXPECT_TRUE(source.IsPlaying());
    Turn(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source._pitch = 0.5f;
    source.Play();
    Turn(1.9);
    EXPECT_TRUE(source.IsPlaying());
    Turn(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source._loop = true;
    source.Play();
    Turn(10, 3);
    EXPECT_TRUE(source.IsPlaying());
    source.Node().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, ALongFrameDoesNotSwallowAShortSound) {
    AudioSource& source = NewSource();
    source._clip = Make<AudioClip>(Tone(0.1f));
    source.Play();
    Turn(0.3);
    ASSERT_TRUE(source.IsPlaying());
    EXPECT_GT(std::ranges::max(Part<Sound>().MixedSamples()), 0.1f);
}

TEST_F(SoundTest, VolumeMixerGroupsAndMuteChangeTheLoudness) {
    const Ref<AudioMixer> mixer = Make<AudioMixer>();
    AudioSource& source = NewSource();
    source._output = mixer->AddGroup("Radio", "RadioVolume", &mixer->AddGroup("World", "WorldVolume"));
    source.Play();
    const float full = Loudness();
    EXPECT_GT(full, 0.1f);
    source._volume = 0.5f;
    EXPECT_NEAR(Loudness() / full, 0.5f, 0.02f);
    mixer->SetFloat("RadioVolume", -6.0206f);
    mixer->SetFloat("WorldVolume", -6.0206f);
    EXPECT_NEAR(Loudness() / full, 0.125f, 0.01f);
    source._mute = true;
    EXPECT_NEAR(Loudness(), 0, 1e-4f);
    EXPECT_FALSE(mixer->SetFloat("NoVolume", 0));
    EXPECT_EQ(mixer->GetFloat("NoVolume"), std::nullopt);
}

TEST_F(SoundTest, APauseOfAllSoundStopsTimeForEverySource) {
    AudioSource& source = NewSource(1);
    source.Play();
    Turn();
    Turn(0.3);
    Part<Sound>().SetPaused(true);
    AudioSource& later = NewSource(1);
    later.Play(0.5f);
    EXPECT_EQ(Loudness(), 0);
    Turn(10);
    EXPECT_TRUE(source.IsPlaying());
    Part<Sound>().SetPaused(false);
    EXPECT_GT(Loudness(), 0.1f);
    Turn(0.4);
    EXPECT_TRUE(source.IsPlaying()) << "0.9 seconds";
    Turn(0.2);
    EXPECT_FALSE(source.IsPlaying());
    Turn(0.6);
    EXPECT_TRUE(later.IsPlaying()) << "1.4 of 1.5 seconds";
    Turn(0.2);
    EXPECT_FALSE(later.IsPlaying());
}

TEST_F(SoundTest, DistanceAndDirectionAreThoseToTheFirstListener) {
    auto& listener = NewNode("Ears").Add<AudioListener>();
    NewNode("Others").Add<AudioListener>().Transform().SetPosition({500, 0, 0});
    AudioSource& source = NewSourceAt({0, 0, 5});
    const float full = Loudness();
    source.Transform().SetPosition({0, 0, 20});
    EXPECT_NEAR(Loudness() / full, 0.5f, 0.02f);
    listener.Transform().SetLocalScale({3, 3, 3});
    EXPECT_NEAR(Loudness() / full, 0.5f, 0.02f) << "the listener's size does not count";
    source.Transform().SetPosition({0, 0, 31});
    EXPECT_NEAR(Loudness(), 0, 1e-4f);

    source.Transform().SetPosition({5, 0, 0});
    const Vector2 right = Listen();
    EXPECT_GT(right.y, right.x * 2);
    listener.Transform().SetEuler({0, 180, 0});
    const Vector2 left = Listen();
    EXPECT_GT(left.x, left.y * 2);
    source._spatialBlend = 0;
    const Vector2 everywhere = Listen();
    EXPECT_NEAR(everywhere.x, everywhere.y, 1e-3f);

    source._spatialBlend = 1;
    listener.SetEnabled(false);
    EXPECT_NEAR(Loudness(), 0, 1e-4f) << "the other listener is far away";
}

TEST_F(SoundTest, ASoundAtTheListenersSideIsHeardWithBothEars) {
    NewSourceAt({0.6f, 0, 0});
    const Vector2 near = Listen();
    EXPECT_GT(near.y, near.x);
    EXPECT_GT(near.x, near.y / 2);
}

TEST_F(SoundTest, ADistantSoundReachesTheFarEarToo) {
    NewSourceAt({20, 0, 0});
    const Vector2 far = Listen();
    EXPECT_GT(far.y, far.x * 2);
    EXPECT_GT(far.x, far.y / 4);
}

TEST_F(SoundTest, APauseFadesOutAndInWithoutAClick) {
    AudioSource& source = NewSource();
    source._volume = 0.5f;
    source.Play();
    Turn(0.01, 10);
    // The largest step from one sample to the next.
    const auto roughness = [this](int frames) {
        float last = Part<Sound>().MixedSamples().empty() ? 0 : Part<Sound>().MixedSamples().back();
        float largest = 0;
        for (int i = 0; i < frames; ++i) {
            Turn(0.01);
            for (const float sample : Part<Sound>().MixedSamples()) {
                largest = std::max(largest, std::abs(sample - last));
                last = sample;
            }
        }
        return largest;
    };
    const float tone = roughness(3);
    Part<Sound>().SetPaused(true);
    EXPECT_GT(roughness(3), tone / 2) << "still to be heard";
    EXPECT_LT(roughness(30), tone * 1.1f);
    EXPECT_EQ(Loudness(), 0);
    Part<Sound>().SetPaused(false);
    EXPECT_LT(roughness(3), tone / 2) << "still soft";
    EXPECT_LT(roughness(30), tone * 1.1f);
    EXPECT_GT(Loudness(), 0.1f);
}

TEST_F(SoundTest, ASoundThatIsStoppedDoesNotClick) {
    // Keeps the output running.
    AudioSource& silence = NewSource();
    silence._mute = true;
    silence.Play();
    AudioSource& tone = NewSource();
    tone.Play();
    // The tone is at the top of a wave.
    Turn(Frame, 5);
    const float last = Part<Sound>().MixedSamples().back();
    EXPECT_GT(last, 0.2f);
    tone.Stop();
    Turn(Frame);
    const std::vector<float>& samples = Part<Sound>().MixedSamples();
    EXPECT_NEAR(samples[1], last, 0.05f);
    EXPECT_NEAR(samples.back(), 0, 1e-3f);
}

TEST_F(SoundTest, FadesByDistanceOrCurve) {
    AudioSource& source = NewSource();
    source._minDistance = 2;
    source._maxDistance = 16;
    EXPECT_FLOAT_EQ(source.VolumeAt(1), 1);
    EXPECT_FLOAT_EQ(source.VolumeAt(4), 0.5f);
    EXPECT_FLOAT_EQ(source.VolumeAt(100), 0.125f);
    source._rolloffMode = AudioRolloffMode::Linear;
    EXPECT_FLOAT_EQ(source.VolumeAt(9), 0.5f);
    EXPECT_FLOAT_EQ(source.VolumeAt(16), 0);
    source._rolloffMode = AudioRolloffMode::Custom;
    source._customRolloffCurve = Curve::Linear(0, 1, 1, 0);
    EXPECT_FLOAT_EQ(source.VolumeAt(4), 0.75f);
}

TEST_F(SoundTest, PitchAndMotionChangeTheTone) {
    AudioSource& source = NewSourceAt({0, 0, 1});
    source._maxDistance = 1e6f;
    Turn(Frame, 4);
    EXPECT_NEAR(Frequency(), 441, 25);
    source._pitch = 2;
    Turn(Frame, 4);
    EXPECT_NEAR(Frequency(), 882, 25);
    source._pitch = 1;

    // The source moves away at a third of the speed of sound.
    for (int i = 1; i < 20; ++i) {
        source.Transform().SetPosition({0, 0, static_cast<float>(i * 343 * Frame / 3)});
        Turn(Frame);
    }
    EXPECT_NEAR(Frequency(), 441 * 0.75, 25);
}

// Sound that nobody hears takes its time on any machine, whatever devices there are. OpenAL reads this only
// once.
const int hasChosenSilentDevice = setenv("ALSOFT_DRIVERS", "null", 1);

TEST(Sound, StartsAndFinishesInRealTime) {
    ASSERT_EQ(hasChosenSilentDevice, 0);
    Runtime game(ClockMode::Live);
    auto& source = NewNode("Radio").Add<AudioSource>();
    source._clip = Make<AudioClip>(Tone(0.05f));
    source._volume = 0;
    const double began = Clock::RealTime();
    source.Play();
    while (source.IsPlaying())
        game.Turn(0.001);
    EXPECT_GE(Clock::RealTime() - began, 0.05);
    EXPECT_THAT(Part<Sound>().MixedSamples(), testing::IsEmpty());
}

TEST(SoundData, ReadsSoundFilesAndRefusesOthers) {
    const SoundData tone = Tone(0.1f, 2);
    const std::string path = testing::TempDir() + "/tone.wav";
    SF_INFO info = {0, 44100, 2, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0, 0};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    sf_write_short(file, tone.Samples.data(), static_cast<sf_count_t>(tone.Samples.size()));
    sf_close(file);
    Bytes bytes = ReadFile(path);

    const SoundData read = SoundData::Decode(bytes);
    EXPECT_EQ(read.Channels, 2);
    EXPECT_EQ(read.SampleRate, 44100);
    EXPECT_EQ(read.Samples, tone.Samples);
    EXPECT_NEAR(Make<AudioClip>(read)->Length(), 0.1f, 1e-4f);

    bytes.resize(bytes.size() / 2);
    EXPECT_LT(SoundData::Decode(bytes).Samples.size(), tone.Samples.size());
    EXPECT_THROW(SoundData::Decode(BytesOf("RIFF or so")), FormatError);
    EXPECT_THROW(SoundData::Decode({}), FormatError);
    EXPECT_THROW(Make<AudioClip>(SoundData{3, 44100, {}}), ArgumentError);
}

}

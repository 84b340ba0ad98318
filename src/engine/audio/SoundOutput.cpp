#include "engine/audio/SoundOutput.h"

#include "engine/core/Clock.h"
#include "engine/core/FrameClock.h"
#include "engine/core/Log.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace Engine {

namespace {

constexpr int SampleRate = 44100;
constexpr double LongestMix = 0.1;
// Sounds have a size: what is closer than this comes from all sides.
constexpr float LeastRadius = 1.5f;

}

SoundOutput::~SoundOutput() {
    if (_context) {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(_context);
    }
    if (_device)
        alcCloseDevice(_device);
}

void SoundOutput::Open() {
    _isOpen = true;
    _isMixedByHand = !Detail::theClock.IsLive();
    const std::vector<ALCint> mixedByHand = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
        ALC_FLOAT_SOFT, ALC_FREQUENCY, SampleRate, ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT,
        ALC_FALSE, 0};
    _device = _isMixedByHand ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    if (_device)
        _context = alcCreateContext(_device, _isMixedByHand ? mixedByHand.data() : nullptr);
    if (!_context) {
        Log::Info("No device plays sound.");
        return;
    }
    alcMakeContextCurrent(_context);
    // Sound computes the effects of distance and motion itself.
    alDistanceModel(AL_NONE);
    alDopplerFactor(0);
}

unsigned SoundOutput::BufferOf(const AudioClip& clip) {
    Buffer& buffer = _buffers[clip.Id()];
    if (buffer.Name)
        return buffer.Name;
    buffer.Clip = clip;
    const SoundData& data = clip.Data();
    alGenBuffers(1, &buffer.Name);
    alBufferData(buffer.Name, data.Channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, data.Samples.data(),
        static_cast<ALsizei>(data.Samples.size() * sizeof data.Samples[0]), data.SampleRate);
    return buffer.Name;
}

unsigned SoundOutput::Start(const AudioClip& clip, double position) {
    if (!_isOpen)
        Open();
    if (!_context)
        return 0;
    std::erase_if(_buffers, [](const auto& entry) {
        if (entry.second.Clip)
            return false;
        // Fails as long as a voice with this sound is fading out.
        alGetError();
        alDeleteBuffers(1, &entry.second.Name);
        return alGetError() == AL_NO_ERROR;
    });
    ALuint voice = 0;
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR)
        return 0;
    alSourcei(voice, AL_BUFFER, static_cast<ALint>(BufferOf(clip)));
    alSourcef(voice, AL_SEC_OFFSET, static_cast<float>(position));
    alSourcef(voice, AL_GAIN, 0);
    alSourcePlay(voice);
    return voice;
}

void SoundOutput::Set(unsigned voice, const Settings& settings) {
    if (!voice)
        return;
    const bool isSpatial = settings.SpatialBlend > 0;
    // A sound always reaches both ears: with a radius as large as its distance, it fills one half of the
    // space around the listener. The less spatial, the wider it is spread.
    const float radius =
        isSpatial ? std::max(Length(settings.Place) / settings.SpatialBlend, LeastRadius) : 0;
    alSourcei(voice, AL_SOURCE_SPATIALIZE_SOFT, isSpatial);
    alSource3f(voice, AL_POSITION, isSpatial ? settings.Place.x : 0, isSpatial ? settings.Place.y : 0,
        isSpatial ? -settings.Place.z : 0);
    alSourcef(voice, AL_SOURCE_RADIUS, radius);
    alSourcef(voice, AL_GAIN, std::max(settings.Gain, 0.0f));
    alSourcef(voice, AL_PITCH, settings.Pitch);
    alSourcei(voice, AL_LOOPING, settings.IsLooping);
}

void SoundOutput::SetPaused(unsigned voice, bool isPaused) {
    if (!voice)
        return;
    // A voice that has reached its end must not be started again.
    ALint state = 0;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    if (isPaused && state == AL_PLAYING)
        alSourcePause(voice);
    else if (!isPaused && state == AL_PAUSED)
        alSourcePlay(voice);
}

void SoundOutput::SetLoudness(float loudness) {
    if (_context)
        alListenerf(AL_GAIN, loudness);
}

void SoundOutput::End(unsigned voice) {
    if (!voice)
        return;
    // A sound that is cut off clicks.
    alSourcef(voice, AL_GAIN, 0);
    _ending.push_back({voice, Clock::RealTime()});
}

void SoundOutput::DeleteEnded() {
    // Longer than the device needs to take the new volume.
    constexpr double FadeTime = 0.1;
    std::erase_if(_ending, [](const Ending& ending) {
        const bool hasFaded = Clock::RealTime() - ending.Time > FadeTime;
        if (hasFaded)
            alDeleteSources(1, &ending.Voice);
        return hasFaded;
    });
}

void SoundOutput::MixInMemory(double seconds, std::vector<float>& samples) {
    samples.clear();
    if (!_isMixedByHand || !_context)
        return;
    const auto frames = static_cast<std::size_t>(std::min(seconds, LongestMix) * SampleRate);
    samples.resize(frames * 2);
    if (frames > 0)
        alcRenderSamplesSOFT(_device, samples.data(), static_cast<ALCsizei>(frames));
}

}

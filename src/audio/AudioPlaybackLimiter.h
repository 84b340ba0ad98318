#pragma once

#include "audio/AudibleDistance.h"
#include "audio/IReadOnlyAudioEventHandler.h"
#include "audio/music/IAudioListenerResolver.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

class AudioPlaybackLimiterConfig final : public Engine::DataAsset {
public:
    int MaxConcurrentSounds = 400;
    int MaxInstancesPerSound = 6;
    // How far beyond its audible distance a playing sound may drift before it counts as out of range.
    float RangeHysteresisDistance = 2;
};

// Decides whether one more sound may start: it must be in hearing range, and not too many sounds may be
// playing. Only registered sounds count. A service.
class AudioPlaybackLimiter final : public Engine::Counted {
public:
    // Returns the time in seconds.
    using Clock = std::function<double()>;

    // Without a clock it uses real time, which also advances while the game's time is paused.
    AudioPlaybackLimiter(Engine::Handle<const AudioPlaybackLimiterConfig> config,
        Engine::Ref<::QLCore::AudioSystem::IAudioListenerResolver> listenerResolver, Clock clock = {});

    // The key identifies the sound: its event or its clip. Callers that then play the sound must register it.
    bool CanPlay(const Engine::Counted& soundKey, const Engine::Vector3& position, float audibleDistance);

    // Counts a sound that has started, until the duration is over or its handler has ended.
    void Register(const Engine::Counted& soundKey, double durationSeconds);
    void Register(const Engine::Counted& soundKey,
        Engine::Ref<::QLCore::AudioSystem::IReadOnlyAudioEventHandler> handler);

    // Whether a sound that starts at this position is in hearing range. Without a listener it always is.
    bool IsAudible(const Engine::Vector3& position, float audibleDistance) const;
    // The same for a sound that is already playing, with its range extended by RangeHysteresisDistance.
    bool IsStillAudible(const Engine::Vector3& position, float audibleDistance) const;

private:
    struct ActivePlayback {
        Engine::Ref<const Engine::Counted> SoundKey;
        double EndTime;
        // None for a sound that ends at EndTime.
        Engine::Ref<::QLCore::AudioSystem::IReadOnlyAudioEventHandler> Handler;
    };

    void RemoveFinished();

    const Engine::Handle<const AudioPlaybackLimiterConfig> _config;
    const Engine::Ref<::QLCore::AudioSystem::IAudioListenerResolver> _listenerResolver;
    const Clock _clock;
    std::vector<ActivePlayback> _activePlaybacks;
};

}

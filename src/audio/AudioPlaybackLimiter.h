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

// Says whether one more sound may start: not where nobody hears it, and not while too many play. It knows
// only the sounds that it is told of. A service.
class AudioPlaybackLimiter final : public Engine::Counted {
public:
    // Gives seconds.
    using Clock = std::function<double()>;

    // Without a clock it takes real time, which goes on while the game's time stands still.
    AudioPlaybackLimiter(Engine::Handle<const AudioPlaybackLimiterConfig> config,
        Engine::Ref<::QLCore::AudioSystem::IAudioListenerResolver> listenerResolver, Clock clock = {});

    // The key names the sound: its event or its clip. Whoever then plays the sound registers it.
    bool CanPlay(const Engine::Counted& soundKey, const Engine::Vector3& position, float audibleDistance);

    // A sound has started, and plays for so long, or as long as its handler says.
    void Register(const Engine::Counted& soundKey, double durationSeconds);
    void Register(const Engine::Counted& soundKey,
        Engine::Ref<::QLCore::AudioSystem::IReadOnlyAudioEventHandler> handler);

    // Whether a sound that starts there is heard; without a listener it always is.
    bool IsAudible(const Engine::Vector3& position, float audibleDistance) const;
    // The same for one that plays already.
    bool IsStillAudible(const Engine::Vector3& position, float audibleDistance) const;

private:
    struct ActivePlayback {
        Engine::Ref<const Engine::Counted> SoundKey;
        double EndTime;
        // None for a sound that ends by the clock.
        Engine::Ref<::QLCore::AudioSystem::IReadOnlyAudioEventHandler> Handler;
    };

    void RemoveFinished();

    const Engine::Handle<const AudioPlaybackLimiterConfig> _config;
    const Engine::Ref<::QLCore::AudioSystem::IAudioListenerResolver> _listenerResolver;
    const Clock _clock;
    std::vector<ActivePlayback> _activePlaybacks;
};

}

#pragma once

#include "audio/music/IAudioListenerResolver.h"
#include "engine/audio/AudioSource.h"

namespace QLCore::AudioSystem {

// Turns other music down as the listener comes near a source: to silence within its minimum distance. Beyond
// its maximum distance the other music keeps what it had last; it gets its full volume back when this is
// destroyed.
class SpatialMusicProcessor final : public Engine::Component {
public:
    using VolumeCallback = Engine::Callback<void(float)>;

    void Init(const Engine::AudioSource& source, Engine::Ref<IAudioListenerResolver> audioListenerResolver,
        VolumeCallback volumeCallback);

    void OnFrame() override;
    void OnDestroyed() override;

private:
    float _minDistance = 0;
    float _maxDistance = 0;
    bool _isInRange = false;
    Engine::Ref<IAudioListenerResolver> _audioListenerResolver;
    VolumeCallback _volumeCallback;
};

}

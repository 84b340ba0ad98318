#pragma once

#include "audio/music/IAudioListenerResolver.h"
#include "engine/audio/AudioSource.h"

namespace QLCore::AudioSystem {

// Fades out background music as the listener comes near an audio source: it is silent within the source's
// minimum distance. Beyond the maximum distance its volume stays as it was set last. When this component is
// destroyed, background music returns to its full volume.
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

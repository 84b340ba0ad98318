#pragma once

#include "audio/AAudioPlayer.h"
#include "audio/music/SpatialMusicProcessor.h"

namespace QLCore::AudioSystem {

// Plays music at positions in the world. Background music fades out as the listener comes near.
class SpatialMusicPlayer final : public AAudioPlayer {
public:
    // The callback sets the volume factor of the background music.
    SpatialMusicPlayer(Engine::Ref<SubSystems::ObjectPool::AudioPoolController> pool,
        Engine::Ref<SubSystems::SoftParenting::SoftParentingController> softParenting,
        Engine::Handle<Engine::AudioMixerGroup> mixerGroup,
        Engine::Ref<IAudioListenerResolver> audioListenerResolver,
        SpatialMusicProcessor::VolumeCallback volumeCallback);

    Engine::Ref<IReadOnlyAudioEventHandler> PlayAudio(
        EventData::AAudioEventData& audioEvent, const Engine::Handle<Engine::Transform>& objectToFollow) {
        return Start(audioEvent, objectToFollow);
    }

    void Dispose() override;

private:
    void OnReady(AudioEventHandler& handler) override;

    const Engine::Ref<IAudioListenerResolver> _audioListenerResolver;
    SpatialMusicProcessor::VolumeCallback _volumeCallback;
};

}

/*
 * Attaches a SpatialMusicProcessor to a piece's source once it is ready, so that the background
 * volume follows the listener's distance, and removes it when the piece finishes.
 */
#include "audio/music/SpatialMusicPlayer.h"

namespace QLCore::AudioSystem {

SpatialMusicPlayer::SpatialMusicPlayer(Engine::Ref<SubSystems::ObjectPool::AudioPoolController> pool,
    Engine::Ref<SubSystems::SoftParenting::SoftParentingController> softParenting,
    Engine::Handle<Engine::AudioMixerGroup> mixerGroup,
    Engine::Ref<IAudioListenerResolver> audioListenerResolver,
    SpatialMusicProcessor::VolumeCallback volumeCallback)
    : AAudioPlayer(std::move(pool), std::move(softParenting), std::move(mixerGroup))
    , _audioListenerResolver(std::move(audioListenerResolver))
    , _volumeCallback(std::move(volumeCallback)) {}

void SpatialMusicPlayer::OnReady(AudioEventHandler& handler) {
    Engine::AudioSource& source = *handler.GetAudioSource();
    auto& processor = source.Node().Add<SpatialMusicProcessor>();
    processor.Init(source, _audioListenerResolver, _volumeCallback);
    // Sources are pooled, so a processor left behind would go on changing the background volume
    // during a later sound. Destroying it also sets the volume factor back to 1.
    handler.OnFinish().Subscribe([processor = Engine::Handle(processor)] { Engine::Destroy(processor); });
}

void SpatialMusicPlayer::Dispose() {
    AAudioPlayer::Dispose();
    _volumeCallback = nullptr;
}

}

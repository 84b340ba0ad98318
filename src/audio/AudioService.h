#pragma once

#include "audio/AudioEffectsPlayer.h"
#include "audio/music/BackgroundMusicPlayer.h"
#include "audio/music/SpatialMusicPlayer.h"
#include "audio/VolumeConfiguration.h"

namespace QLCore::AudioSystem {

// Plays the game's sounds and music. Each sound comes back as a handler, by which it can be watched and
// stopped; a handler that has ended or belongs elsewhere is ignored.
class AudioService final : public Engine::Counted, public Engine::IDisposable {
public:
    using Handler = Engine::Ref<IReadOnlyAudioEventHandler>;

    // To be called before anything else. Without a resolver, the scenes are searched for a listener.
    void Init(Engine::Ref<IAudioListenerResolver> audioListenerResolver);

    // Plays an effect, from the place of an object if there is one.
    Handler PlayAudioEffect(
        EventData::AAudioEventData& audioEvent, Engine::Handle<Engine::Transform> objectToFollow = nullptr);
    void StopAudioEffect(const Handler& readOnlyHandler);

    // Sets the source's volume, whatever the sound had set.
    void SetAudioVolume(const Handler& readOnlyHandler, float volume);

    // Plays music in place of the current pieces, or beside them if it is additive.
    Handler PlayBackgroundMusic(EventData::AAudioEventData& audioEvent, bool isAdditive);
    void StopAllBackgroundMusic();

    // Plays music from a place in the world; near it, background music falls silent.
    Handler PlaySpatialMusic(
        EventData::AAudioEventData& audioEvent, Engine::Handle<Engine::Transform> objectToFollow);
    void StopSpatialAudio(const Handler& readOnlyHandler);

    AudioSystem::VolumeConfiguration& VolumeConfiguration() const { return *_volumeConfiguration; }

    // Stops everything. From then on the service only takes requests to stop something, which do nothing.
    void Dispose() override;

private:
    Engine::Ref<SubSystems::ObjectPool::AudioPoolController> _pool;
    Engine::Ref<SubSystems::SoftParenting::SoftParentingController> _softParenting;
    Engine::Ref<AudioEffectsPlayer> _effects;
    Engine::Ref<BackgroundMusicPlayer> _backgroundMusic;
    Engine::Ref<SpatialMusicPlayer> _spatialMusic;
    Engine::Ref<AudioSystem::VolumeConfiguration> _volumeConfiguration;
};

}

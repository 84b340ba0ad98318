#pragma once

#include "audio/AudioEffectsPlayer.h"
#include "audio/music/BackgroundMusicPlayer.h"
#include "audio/music/SpatialMusicPlayer.h"
#include "audio/VolumeConfiguration.h"

namespace QLCore::AudioSystem {

// Plays the game's sounds and music. Each call returns a handler, which tells the sound's state and serves to
// stop it. Handlers of ended sounds, or of another kind of sound, are ignored.
class AudioService final : public Engine::Counted, public Engine::IDisposable {
public:
    using Handler = Engine::Ref<IReadOnlyAudioEventHandler>;

    // Must be called before anything else. Without a resolver, the scenes are searched for a listener.
    void Init(Engine::Ref<IAudioListenerResolver> audioListenerResolver);

    // Plays an effect, at the position of an object if there is one.
    Handler PlayAudioEffect(
        EventData::AAudioEventData& audioEvent, Engine::Handle<Engine::Transform> objectToFollow = nullptr);
    void StopAudioEffect(const Handler& readOnlyHandler);

    // Sets the volume of an effect's source, in place of the authored one.
    void SetAudioVolume(const Handler& readOnlyHandler, float volume);

    // Plays background music: in place of the current pieces, or together with them if it is additive.
    Handler PlayBackgroundMusic(EventData::AAudioEventData& audioEvent, bool isAdditive);
    void StopAllBackgroundMusic();

    // Plays music at the position of an object. Background music fades out as the listener comes near.
    Handler PlaySpatialMusic(
        EventData::AAudioEventData& audioEvent, Engine::Handle<Engine::Transform> objectToFollow);
    void StopSpatialAudio(const Handler& readOnlyHandler);

    AudioSystem::VolumeConfiguration& VolumeConfiguration() const { return *_volumeConfiguration; }

    // Stops everything. Afterwards only the functions that stop sounds may be called; they do nothing.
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

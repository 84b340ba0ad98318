/*
 * Builds the three players on one shared pool of audio sources and one soft parenting controller,
 * and passes each call on to the player for its kind of sound. Init creates them all. Dispose
 * releases them and clears the pointers, which is how the stop functions can tell that nothing is
 * left to stop. The play functions and SetAudioVolume don't check, so they need a completed Init.
 */
#include "audio/AudioService.h"

#include "audio/music/DefaultAudioListenerResolver.h"

namespace QLCore::AudioSystem {

using Engine::Make;
using SubSystems::ObjectPool::AudioPoolController;
using SubSystems::SoftParenting::SoftParentingController;

void AudioService::Init(Engine::Ref<IAudioListenerResolver> audioListenerResolver) {
    // Load comes first because it throws when there are no settings: the members are then still
    // unchanged.
    const Engine::Ref<AudioServiceSettings> settings = AudioServiceSettings::Load();
    const auto& effectsGroup = settings->AudioEffectsMixerData.AudioMixerGroup;
    // Both music players use this group, so its mixer volume also governs spatial music, unless an
    // event brings its own mixer output.
    const auto& musicGroup = settings->BackgroundMusicMixerData.AudioMixerGroup;
    _pool = Make<AudioPoolController>(settings->InitialObjectPoolSize, settings->MaxObjectPoolSize, true);
    _softParenting = Make<SoftParentingController>();
    if (!audioListenerResolver)
        audioListenerResolver = Make<DefaultAudioListenerResolver>();
    _effects = Make<AudioEffectsPlayer>(_pool, _softParenting, effectsGroup);
    _backgroundMusic = Make<BackgroundMusicPlayer>(_pool, _softParenting, musicGroup);
    // The background player must exist by now, since the callback sets that player's volume.
    _spatialMusic =
        Make<SpatialMusicPlayer>(_pool, _softParenting, musicGroup, std::move(audioListenerResolver),
            SpatialMusicProcessor::VolumeCallback(
                _backgroundMusic.Get(), &BackgroundMusicPlayer::SetAudiosVolume));
    _volumeConfiguration = Make<AudioSystem::VolumeConfiguration>(*settings);
}

AudioService::Handler AudioService::PlayAudioEffect(
    EventData::AAudioEventData& audioEvent, Engine::Handle<Engine::Transform> objectToFollow) {
    return _effects->PlayAudio(audioEvent, objectToFollow);
}

void AudioService::StopAudioEffect(const Handler& readOnlyHandler) {
    if (_effects)
        _effects->StopAudio(readOnlyHandler);
}

void AudioService::SetAudioVolume(const Handler& readOnlyHandler, float volume) {
    _effects->SetAudioVolume(readOnlyHandler, volume);
}

AudioService::Handler AudioService::PlayBackgroundMusic(
    EventData::AAudioEventData& audioEvent, bool isAdditive) {
    return _backgroundMusic->PlayAudio(audioEvent, isAdditive);
}

void AudioService::StopAllBackgroundMusic() {
    if (_backgroundMusic)
        _backgroundMusic->StopAllAudios();
}

AudioService::Handler AudioService::PlaySpatialMusic(
    EventData::AAudioEventData& audioEvent, Engine::Handle<Engine::Transform> objectToFollow) {
    return _spatialMusic->PlayAudio(audioEvent, objectToFollow);
}

void AudioService::StopSpatialAudio(const Handler& readOnlyHandler) {
    if (_spatialMusic)
        _spatialMusic->StopAudio(readOnlyHandler);
}

void AudioService::Dispose() {
    // A repeated call, or one before Init, ends here.
    if (!_pool)
        return;
    // The players go before the pool and the soft parenting that they were built on.
    _effects->Dispose();
    _backgroundMusic->Dispose();
    _spatialMusic->Dispose();
    _pool->Dispose();
    _softParenting->Dispose();
    _volumeConfiguration = nullptr;
    _effects = nullptr;
    _backgroundMusic = nullptr;
    _spatialMusic = nullptr;
    _pool = nullptr;
    _softParenting = nullptr;
}

}

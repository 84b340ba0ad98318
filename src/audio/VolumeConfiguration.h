#pragma once

#include "audio/AudioServiceSettings.h"

namespace QLCore::AudioSystem {

// One volume parameter of a mixer, as a linear factor. SetVolume is ignored while it is muted.
class MixerVolumeHandler {
public:
    MixerVolumeHandler(Engine::AudioMixer& mixer, std::string exposedKey);

    float Volume();
    void SetVolume(float volume);

    bool Mute() const { return _isMuted; }

    void SetMute(bool isMuted);

private:
    float MixerVolume() const;
    void SetMixerVolume(float volume) const;

    const Engine::Handle<Engine::AudioMixer> _mixer;
    const std::string _exposedKey;
    float _currentVolume;
    bool _isMuted = false;
};

// The volumes of everything, of the sound effects and of the background music. They are linear factors,
// normally from 0 to 1.
class VolumeConfiguration final : public Engine::Counted {
public:
    explicit VolumeConfiguration(const AudioServiceSettings& settings);

    float GeneralVolume() { return _general.Volume(); }

    void SetGeneralVolume(float volume) { _general.SetVolume(volume); }

    bool Mute() const { return _general.Mute(); }

    void SetMute(bool isMuted) { _general.SetMute(isMuted); }

    float AudioEffectsVolume() { return _audioEffects.Volume(); }

    void SetAudioEffectsVolume(float volume) { _audioEffects.SetVolume(volume); }

    bool MuteAudioEffects() const { return _audioEffects.Mute(); }

    void SetMuteAudioEffects(bool isMuted) { _audioEffects.SetMute(isMuted); }

    float BackgroundAudioVolume() { return _backgroundMusic.Volume(); }

    void SetBackgroundAudioVolume(float volume) { _backgroundMusic.SetVolume(volume); }

    bool MuteBackgroundMusic() const { return _backgroundMusic.Mute(); }

    void SetMuteBackgroundMusic(bool isMuted) { _backgroundMusic.SetMute(isMuted); }

private:
    MixerVolumeHandler _general;
    MixerVolumeHandler _audioEffects;
    MixerVolumeHandler _backgroundMusic;
};

}

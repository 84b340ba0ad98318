/*
 * Converts between linear factors and the decibels that the mixer stores. Each handler remembers
 * its last volume, so that muting can write silence to the mixer and unmuting can put the old
 * volume back.
 */
#include "audio/VolumeConfiguration.h"

#include <cmath>

namespace QLCore::AudioSystem {

MixerVolumeHandler::MixerVolumeHandler(Engine::AudioMixer& mixer, std::string exposedKey)
    : _mixer(mixer)
    , _exposedKey(std::move(exposedKey))
    , _currentVolume(MixerVolume()) {}

float MixerVolumeHandler::MixerVolume() const {
    // For example, -20 dB gives 10^-1 = 0.1. A parameter without a value counts as 0 dB, which is
    // a factor of 1.
    return std::pow(10.0f, _mixer->GetFloat(_exposedKey).value_or(0) / 20);
}

void MixerVolumeHandler::SetMixerVolume(float volume) const {
    // The logarithm of 0 is infinite, so the smallest positive number stands for silence.
    const float audible = volume > 0 ? volume : std::numeric_limits<float>::denorm_min();
    // A volume of 0.5 becomes about -6 dB.
    _mixer->SetFloat(_exposedKey, 20 * std::log10(audible));
}

float MixerVolumeHandler::Volume() {
    // While muted, the mixer holds silence, so the remembered volume is returned instead.
    if (!_isMuted)
        _currentVolume = MixerVolume();
    return _currentVolume;
}

void MixerVolumeHandler::SetVolume(float volume) {
    if (_isMuted)
        return;
    _currentVolume = volume;
    SetMixerVolume(volume);
}

void MixerVolumeHandler::SetMute(bool isMuted) {
    _isMuted = isMuted;
    SetMixerVolume(isMuted ? 0 : _currentVolume);
}

VolumeConfiguration::VolumeConfiguration(const AudioServiceSettings& settings)
    : _general(settings.GeneralAudioMixer(), settings.GeneralVolumeExposedKey)
    , _audioEffects(settings.GeneralAudioMixer(), settings.AudioEffectsMixerData.VolumeExposedKey)
    , _backgroundMusic(settings.GeneralAudioMixer(), settings.BackgroundMusicMixerData.VolumeExposedKey) {}

}

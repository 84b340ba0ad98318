#include "engine/audio/AudioSource.h"

#include "engine/audio/Sound.h"

namespace Engine {

void AudioSource::Play(float delay) {
    Stop();
    if (!_clip || !IsOn())
        return;
    _isPlaying = true;
    Part<Sound>().Begin(*this, delay);
}

void AudioSource::Stop() {
    if (std::exchange(_isPlaying, false))
        Part<Sound>().End(*this);
}

float AudioSource::VolumeAt(float distance) const {
    const bool isCustom = _rolloffMode == AudioRolloffMode::Custom && !_customRolloffCurve.Keys().empty();
    if (isCustom)
        return Clamp01(_customRolloffCurve.Evaluate(_maxDistance > 0 ? distance / _maxDistance : 1));
    if (distance <= _minDistance)
        return 1;
    if (_rolloffMode != AudioRolloffMode::Linear)
        return _minDistance / std::clamp(distance, _minDistance, std::max(_minDistance, _maxDistance));
    return distance >= _maxDistance ? 0 : 1 - InverseLerp(_minDistance, _maxDistance, distance);
}

}

/*
 * Turns the listener's distance from this object into a volume factor for background music, frame
 * by frame. Init must come before the first frame, since OnFrame uses the resolver and the
 * callback unchecked.
 */
#include "audio/music/SpatialMusicProcessor.h"

namespace QLCore::AudioSystem {

void SpatialMusicProcessor::Init(const Engine::AudioSource& source,
    Engine::Ref<IAudioListenerResolver> audioListenerResolver, VolumeCallback volumeCallback) {
    // The distances are read once; later changes to the source have no effect here.
    _minDistance = source._minDistance;
    _maxDistance = source._maxDistance;
    _audioListenerResolver = std::move(audioListenerResolver);
    _volumeCallback = std::move(volumeCallback);
}

void SpatialMusicProcessor::OnFrame() {
    const Engine::Handle<Engine::AudioListener> listener = _audioListenerResolver->ActiveListener();
    if (!listener)
        return;
    const float distance = Engine::Distance(listener->Transform().Position(), Transform().Position());
    const bool wasInRange = std::exchange(_isInRange, distance <= _maxDistance);
    // With distances 2 and 10, a listener 6 away gives (6 - 2) / (10 - 2) = 0.5.
    if (_isInRange)
        _volumeCallback(Engine::InverseLerp(_minDistance, _maxDistance, distance));
    else if (wasInRange && _minDistance == _maxDistance)
        // If minimum and maximum are equal, the last volume set in range was 0, so it must be reset here.
        _volumeCallback(1);
}

void SpatialMusicProcessor::OnDestroyed() {
    // Taking the callback out first means it is called at most once here, and not at all if Init
    // never ran.
    if (const VolumeCallback callback = std::exchange(_volumeCallback, nullptr))
        callback(1);
}

}

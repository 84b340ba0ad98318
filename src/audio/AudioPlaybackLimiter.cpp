/*
 * Keeps a list of registered sounds and checks new ones against it. CanPlay tests the range first,
 * then drops ended entries, then compares the total and the count for the same key with the
 * configured limits. It adds nothing itself: an entry appears only when the caller goes on to
 * Register.
 */
#include "audio/AudioPlaybackLimiter.h"

#include "engine/core/Clock.h"

#include <limits>

namespace Quenlow::Zimbary::Gameplay::Audio {

using namespace Engine;
using namespace ::QLCore::AudioSystem;

AudioPlaybackLimiter::AudioPlaybackLimiter(Handle<const AudioPlaybackLimiterConfig> config,
    Ref<IAudioListenerResolver> listenerResolver, Clock clock)
    : _config(std::move(config))
    , _listenerResolver(std::move(listenerResolver))
    , _clock(clock ? std::move(clock) : Clock(&Engine::Clock::UnscaledTime)) {}

bool AudioPlaybackLimiter::CanPlay(const Counted& soundKey, const Vector3& position, float audibleDistance) {
    if (!IsAudible(position, audibleDistance))
        return false;
    RemoveFinished();
    if (static_cast<int>(_activePlaybacks.size()) >= _config->MaxConcurrentSounds)
        return false;
    const auto instances = std::ranges::count_if(_activePlaybacks,
        [&](const ActivePlayback& playback) { return playback.SoundKey.Get() == &soundKey; });
    // With a limit of 6, a sixth instance passes because 5 < 6, and a seventh is refused.
    return instances < _config->MaxInstancesPerSound;
}

void AudioPlaybackLimiter::Register(const Counted& soundKey, double durationSeconds) {
    _activePlaybacks.push_back({Ref(&soundKey), _clock() + durationSeconds, nullptr});
}

void AudioPlaybackLimiter::Register(const Counted& soundKey, Ref<IReadOnlyAudioEventHandler> handler) {
    // The infinite end time isn't read while there is a handler, which RemoveFinished asks
    // instead. The handler must not be null, or the entry would stay in the list forever.
    _activePlaybacks.push_back({Ref(&soundKey), std::numeric_limits<double>::infinity(), std::move(handler)});
}

bool AudioPlaybackLimiter::IsAudible(const Vector3& position, float audibleDistance) const {
    const Handle<AudioListener> listener = _listenerResolver->ActiveListener();
    return !listener || Distance(listener->Transform().Position(), position) <= audibleDistance;
}

bool AudioPlaybackLimiter::IsStillAudible(const Vector3& position, float audibleDistance) const {
    return IsAudible(position, audibleDistance + _config->RangeHysteresisDistance);
}

// Each finished element is replaced by the last one, so that no others move.
void AudioPlaybackLimiter::RemoveFinished() {
    const double now = _clock();
    // Going backwards, the element that is swapped into place i has already been checked, so none
    // is skipped.
    for (std::size_t i = _activePlaybacks.size(); i-- > 0;) {
        ActivePlayback& playback = _activePlaybacks[i];
        if (playback.Handler ? playback.Handler->IsPlaying() : now < playback.EndTime)
            continue;
        std::swap(playback, _activePlaybacks.back());
        _activePlaybacks.pop_back();
    }
}

}

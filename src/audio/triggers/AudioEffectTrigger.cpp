/*
 * Plays the effect through the limiter, on start if so configured.
 */
#include "audio/triggers/AudioEffectTrigger.h"

#include "audio/AudioServiceExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

void AudioEffectTrigger::OnStarted() {
    // The base call fetches the service, without which PlayAudio does nothing, so it must come
    // before playing on start.
    AAudioTrigger::OnStarted();
    _limiter = Utils::ServiceLocator::Get<AudioPlaybackLimiter>();
    if (_playOnStart)
        PlayAudio();
}

void AudioEffectTrigger::PlayAudio() {
    if (AudioService())
        AudioServiceExtensions::PlayLimitedAudioEffect(*AudioService(), *_limiter, *_audioData, Transform());
}

}

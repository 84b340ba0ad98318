/*
 * Starts the sound on enabling and keeps its handler for disabling, which takes the handler out
 * before stopping it, so that each started sound is stopped at most once.
 */
#include "player/spawning/EnableDisableSoundTrigger.h"

#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Player {

void EnableDisableSoundTrigger::OnEnabled() {
    if (!_audioService)
        _audioService = Utils::ServiceLocator::Get<QLCore::AudioSystem::AudioService>();
    if (_sound)
        _audioEventHandler = _audioService->PlayAudioEffect(*_sound, Transform());
}

void EnableDisableSoundTrigger::OnDisabled() {
    if (const auto handler = std::exchange(_audioEventHandler, nullptr))
        _audioService->StopAudioEffect(handler);
}

}

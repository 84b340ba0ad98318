/*
 * Looks up the audio service on start. Overrides of OnStarted must call this before they play
 * anything.
 */
#include "audio/triggers/AAudioTrigger.h"

#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

void AAudioTrigger::OnStarted() {
    _audioService = Utils::ServiceLocator::Get<::QLCore::AudioSystem::AudioService>();
}

}

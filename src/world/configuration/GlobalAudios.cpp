#include "world/configuration/GlobalAudios.h"

#include "audio/AudioService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Configuration {

void GlobalAudios::PlaySlotInteractClick() {
    Utils::ServiceLocator::Get<::QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
        *Settings::Get<GlobalAudios>()->SlotInteractClickAudio());
}

void GlobalAudios::PlayGoodNews() {
    const auto audios = Settings::Get<GlobalAudios>();
    if (audios && audios->_goodNewsAudio)
        Utils::ServiceLocator::Get<::QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
            *audios->_goodNewsAudio);
}

}

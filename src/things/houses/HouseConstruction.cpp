#include "things/houses/HouseConstruction.h"

#include "audio/AudioService.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;

std::vector<Ref<Entities::Clickable::InteractionCommand>> HouseConstruction::Commands() {
    return {_spawnHouse->GetForComponent(*this, CurrentCollisionData())};
}

void HouseConstruction::OnStarted() {
    if (_spawnHouse)
        _spawnHouse->GetForComponent(*this)->Performed().Subscribe(this, &HouseConstruction::OnPerformed);
}

void HouseConstruction::OnPerformed() {
    const auto audios = Configuration::Settings::Get<Configuration::GlobalAudios>();
    Utils::ServiceLocator::Get<::QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
        *audios->SlotInteractClickAudio());
    _openHouseConstructionMenu.Raise();
}

}

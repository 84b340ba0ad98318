#include "things/houses/HouseConstruction.h"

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
    Configuration::GlobalAudios::PlaySlotInteractClick();
    _openHouseConstructionMenu.Raise();
}

}

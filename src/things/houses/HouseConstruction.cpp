#include "things/houses/HouseConstruction.h"

#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::House {

void HouseConstruction::OnPerformed() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    _openHouseConstructionMenu.Raise();
}

}

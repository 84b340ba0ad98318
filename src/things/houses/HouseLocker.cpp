#include "things/houses/HouseLocker.h"

#include "things/houses/HouseService.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using Utils::ServiceLocator;

void HouseLocker::OnPerformed() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    const auto houses = ServiceLocator::Get<HouseService>();
    if (houses->LocalPlayerHasHouse())
        houses->LockHouse();
}

}

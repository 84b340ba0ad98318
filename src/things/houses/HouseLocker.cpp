#include "things/houses/HouseLocker.h"

#include "things/houses/HouseService.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using Utils::ServiceLocator;

std::vector<Ref<Entities::Clickable::InteractionCommand>> HouseLocker::Commands() {
    return {_command->GetForComponent(*this, CurrentCollisionData())};
}

void HouseLocker::OnStarted() {
    if (_command)
        _command->GetForComponent(*this)->Performed().Subscribe(this, &HouseLocker::OnPerformed);
}

void HouseLocker::OnPerformed() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    const auto houses = ServiceLocator::Get<HouseService>();
    if (houses->LocalPlayerHasHouse())
        houses->LockHouse();
}

}

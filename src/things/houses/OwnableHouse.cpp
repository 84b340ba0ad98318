#include "things/houses/OwnableHouse.h"

#include "things/houses/HouseService.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using House::HouseService;
using Utils::ServiceLocator;

void OwnableHouse::Add(const EntityId& owner) {
    ServiceLocator::Get<HouseService>()->AddHouse(owner, Id());
}

void OwnableHouse::Remove(const EntityId& owner) {
    if (const auto houses = ServiceLocator::TryGet<HouseService>())
        houses->RemoveHouse(owner);
}

}

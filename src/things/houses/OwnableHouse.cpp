#include "things/houses/OwnableHouse.h"

#include "things/houses/HouseService.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using Utils::ServiceLocator;

void OwnableHouse::Initialize(EntityActor& actor) {
    _id = actor.Id();
    _owner = actor.GetComponent<Components::PublicOwnerComponent>();
    _owner->OwnerChanged().Subscribe(this, &OwnableHouse::OnOwnerChanged);
}

void OwnableHouse::OnOwnerChanged(const Components::PublicOwnerComponent::Optional& owner) {
    if (owner)
        ServiceLocator::Get<House::HouseService>()->AddHouse(*owner, _id);
}

void OwnableHouse::OnDestroyed() {
    const auto houses = ServiceLocator::TryGet<House::HouseService>();
    if (houses && _owner && _owner->Owner())
        houses->RemoveHouse(*_owner->Owner());
}

}

#include "things/slots/Grabbable.h"

#include "player/players/PlayerService.h"
#include "things/houses/HouseLock.h"
#include "things/items/ItemName.h"
#include "world/configuration/EntityInteractionSettings.h"
#include "world/entities/components/HoldableComponent.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Engine;
using Entities::Behaviours::EntityInteractionSettings;

void Grabbable::Initialize(Entities::EntityActor& actor) {
    _id = actor.Id();
    const auto holdable = actor.GetComponent<Entities::Components::HoldableComponent>();
    _grabCommand = Configuration::Settings::Get<EntityInteractionSettings>()->Grab()->GetForComponent(
        *this, {}, {Entities::Clickable::NameOf(*holdable->Item)});
    _grabCommand->Performed().Subscribe(this, &Grabbable::Grab);
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> Grabbable::Commands() {
    _grabCommand->CurrentCollisionData = CurrentCollisionData();
    return {_grabCommand};
}

Entities::Clickable::FilterStatus Grabbable::GetStatus(const Component& thing) const {
    return House::HouseLock::GetStatusInHouses(thing.Transform().Position());
}

void Grabbable::Grab() {
    using enum Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType;
    Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(_id, ExistentHoldable);
}

}

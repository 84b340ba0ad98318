#include "things/modes/EntityModeOccupantBinding.h"

#include "session/connection/ConnectionController.h"
#include "session/features/ModeFeature.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

void EntityModeOccupantBinding::Initialize(EntityActor& actor) {
    _id = actor.Id();
    _connection = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    actor.GetComponent<Components::OccupantComponent>()->VesselChanged().Subscribe(
        this, &EntityModeOccupantBinding::OnVesselChanged);
}

void EntityModeOccupantBinding::OnVesselChanged(const Components::OccupantComponent::Optional& vessel) {
    const int mode = vessel ? _modeWhenAttached : _modeWhenDetached;
    if (mode >= 0)
        _connection->Mode->SendModeChange(_id, mode);
}

}

#include "things/switches/InteractionToggle.h"

#include "engine/physics/Collider.h"
#include "player/players/PlayerService.h"
#include "session/connection/ConnectionController.h"
#include "session/features/WorldInteractionFeature.h"
#include "world/entities/components/ToggleComponent.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;
using Utils::ServiceLocator;

std::vector<Ref<Entities::AEntityComponent>> InteractionToggle::Construct(const Entities::EntityId& entity) {
    _id = entity;
    return {Make<Entities::Components::ToggleComponent>()};
}

void InteractionToggle::OnStarted() {
    // The connection may have ended while the world was loading.
    if (const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        _feature = connection->WorldInteractions;
    _service = ServiceLocator::Get<Player::PlayerService>();
}

void InteractionToggle::OnTriggerEntered(Collider& collider) {
    Send(collider, true);
}

void InteractionToggle::OnTriggerLeft(Collider& collider) {
    Send(collider, false);
}

void InteractionToggle::Send(const Collider& collider, bool isOn) const {
    if (collider.Node().Tag() != "Player")
        return;
    std::vector<std::string> receivers;
    for (const Handle<InteractionReceiver>& receiver : _receivers)
        receivers.push_back(receiver->Id().ToString());
    _feature->SendToggleState(_service->GetLocalPlayer()->Entity()->Id(), _id, receivers, isOn);
}

}

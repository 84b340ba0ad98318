#include "things/slots/ASlotController.h"

#include "player/players/PlayerService.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EntityFeature.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Engine;
using Entities::Components::SlotComponent;
using Utils::ServiceLocator;

void ASlotController::OnStarted() {
    if (const auto controller = ServiceLocator::TryGet<Connection::ConnectionController>())
        _serverConnection = controller->Connection();
    else
        Log::Error("[SlotController] Connection controller not registered");
    _entitySystem = ServiceLocator::TryGet<Entities::EntitySystem>();
    if (!_entitySystem)
        Log::Error("[SlotController] Entity System not registered");
    _playerService = ServiceLocator::TryGet<Player::PlayerService>();
    if (!_playerService)
        Log::Error("[SlotController] Player Service not registered");
    ASingleCommandEntity::OnStarted();
}

std::vector<Ref<Entities::AEntityComponent>> ASlotController::Construct(const Entities::EntityId& entity) {
    _id = entity;
    _slotComponent = MakeSlotComponent();
    return {_slotComponent};
}

Ref<SlotComponent> ASlotController::MakeSlotComponent() {
    return Make<SlotComponent>(Transform(), _animationData);
}

void ASlotController::RequestSlot(const std::string& owner) const {
    _serverConnection->Entity->SendSlotUpdate(
        _id, _playerService->GetLocalPlayer()->Entity()->Id(), true, owner);
}

}

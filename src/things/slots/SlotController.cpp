#include "things/slots/SlotController.h"

#include "player/players/PlayerService.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EntityFeature.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/ViewComponent.h"
#include "world/entities/messages/SlotMessage.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Engine;
using Entities::Components::SlotComponent;
using Utils::ServiceLocator;

void SlotController::OnStarted() {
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
    if (_sitCommand)
        _sitCommand->GetForComponent(*this, CurrentCollisionData())
            ->Performed()
            .Subscribe(this, &SlotController::Sit);
}

std::vector<Ref<InteractionCommand>> SlotController::Commands() {
    if (!_sitCommand)
        return {};
    return {_sitCommand->GetForComponent(*this, CurrentCollisionData())};
}

bool SlotController::ValidateSitCommand() const {
    return !GetInParents<Entities::Behaviours::EntityBehaviour>() || _sitCommand;
}

void SlotController::Sit() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    _serverConnection->Entity->SendSlotUpdate(
        _id, _playerService->GetLocalPlayer()->Entity()->Id(), true, _owner);
}

// --- The entity ---

std::vector<Ref<Entities::AEntityComponent>> SlotController::Construct(const EntityId& entity) {
    _id = entity;
    _slotComponent = MakeSlotComponent();
    _slotComponent->OccupantChanged().Subscribe(this, &SlotController::TellOccupantChanged);
    return {_slotComponent};
}

Ref<SlotComponent> SlotController::MakeSlotComponent() {
    return Make<SlotComponent>(Transform(), _animationData);
}

// The id is the same for everybody: the owner's, and right behind it the seat's own.
void SlotController::RegisterEntity(const std::string& parentId) {
    _entity->Register(EntityId(parentId + _entity->Id().ToString())).Forget();
}

// --- Its end ---

void SlotController::Dispose() {
    if (!IsOccupied())
        return;
    try {
        BringOut(EntityId(*_slotComponent->Occupant()));
    } catch (const std::exception&) {
        // There is no local player any more, or the occupant has gone.
    }
}

void SlotController::BringOut(const EntityId& occupant) {
    const auto& localPlayer = _playerService->GetLocalPlayer();
    if (occupant == localPlayer->Entity()->Id()) {
        localPlayer->ForcePlayerOutOfSlot();
    } else {
        // His body must not go with the seat.
        const auto view = _entitySystem->Get(occupant)->GetComponent<Entities::Components::ViewComponent>();
        view->Root->SetParent(nullptr);
        view->Root->Transform().SetPosition(_safeRespawn->Position());
    }
    const auto [slot, occupy] = Entities::Messages::SlotMessage::CreatePair(_id, occupant, false);
    _slotComponent->Execute(*slot);
    _entitySystem->Get(occupant)->GetComponent<Entities::Components::OccupantComponent>()->Execute(*occupy);
}

void SlotController::OnDestroyed() {
    if (_entitySystem)
        _entitySystem->RemoveEntity(_id);
}

}

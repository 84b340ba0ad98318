#include "things/slots/InteractableSlotController.h"

#include "player/players/PlayerService.h"
#include "session/connection/ConnectionController.h"
#include "world/entities/components/SlotComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using namespace Engine;
using Player::APlayerController;
using Utils::ServiceLocator;

void InteractableSlotController::OnStarted() {
    if (const auto controller = ServiceLocator::TryGet<Connection::ConnectionController>())
        _serverConnection = controller->Connection();
    else
        Log::Error("[SlotController] Connection controller not registered");
    _entitySystem = ServiceLocator::TryGet<EntitySystem>();
    if (!_entitySystem)
        Log::Error("[SlotController] Entity System not registered");
    _playerManager = ServiceLocator::TryGet<Player::PlayerService>();
    if (!_playerManager)
        Log::Error("[SlotController] Player Service not registered");
    _audioService = ServiceLocator::Get<::QLCore::AudioSystem::AudioService>();
    _playerManager->PlayerAdded().Subscribe(this, &InteractableSlotController::CreateInteractable);
    if (_interactCommand)
        _interactCommand->GetForComponent(*this, CurrentCollisionData())
            ->Performed()
            .Subscribe(this, &InteractableSlotController::Interact);
}

std::vector<Ref<Clickable::InteractionCommand>> InteractableSlotController::Commands() {
    if (!_interactCommand)
        return {};
    return {_interactCommand->GetForComponent(*this, CurrentCollisionData())};
}

std::vector<Ref<AEntityComponent>> InteractableSlotController::Construct(const EntityId& entity) {
    _id = entity;
    return {Make<Components::SlotComponent>(Transform(), _animationData)};
}

void InteractableSlotController::Interact() {
    if (_interactionAudio)
        _audioService->PlayAudioEffect(*_interactionAudio);
    _serverConnection->Entity->SendSlotUpdate(
        _id, _playerManager->GetLocalPlayer()->Entity()->Id(), true, _owner);
}

void InteractableSlotController::CreateInteractable(const Ref<APlayerController>& player) {
    if (!dynamic_cast<Player::LocalPlayerController*>(player.Get()))
        return;
    _serverConnection->Entity->SendCreateInteractable(_id, player->Entity()->Id(), _interactableType);
    _playerManager->PlayerAdded().Unsubscribe(this, &InteractableSlotController::CreateInteractable);
}

void InteractableSlotController::OnDestroyed() {
    if (_entitySystem)
        _entitySystem->RemoveEntity(_id);
}

}

#include "things/slots/InteractableSlotController.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using namespace Engine;
using Player::APlayerController;
using Utils::ServiceLocator;

void InteractableSlotController::OnStarted() {
    ASlotController::OnStarted();
    _audioService = ServiceLocator::Get<::QLCore::AudioSystem::AudioService>();
    Players()->PlayerAdded().Subscribe(this, &InteractableSlotController::CreateInteractable);
}

void InteractableSlotController::OnPerformed() {
    if (_interactionAudio)
        _audioService->PlayAudioEffect(*_interactionAudio);
    RequestSlot(_owner);
}

void InteractableSlotController::CreateInteractable(const Ref<APlayerController>& player) {
    if (!dynamic_cast<Player::LocalPlayerController*>(player.Get()))
        return;
    Connection()->Entity->SendCreateInteractable(Id(), player->Entity()->Id(), _interactableType);
    Players()->PlayerAdded().Unsubscribe(this, &InteractableSlotController::CreateInteractable);
}

}

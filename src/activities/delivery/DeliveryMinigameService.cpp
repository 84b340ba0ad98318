/*
 * Stands between the room's quest giver and the HUD, which needn't know each other. Deliveries go
 * to the HUD as events, and the HUD's wishes to finish or to leave come back as calls to
 * LeaveMinigame on the controller.
 */
#include "activities/delivery/DeliveryMinigameService.h"

#include "foundation/services/ServiceLocator.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using namespace Engine;

void DeliveryMinigameService::RegisterMinigameController(DeliveryActivity& controller) {
    _controller = controller;
    controller.DeliveryUpdate().Subscribe(this, &DeliveryMinigameService::OnDelivery);
}

void DeliveryMinigameService::UnregisterMinigameController(DeliveryActivity& controller) {
    // A new room's quest giver may register before the old one is destroyed; the late call must
    // not remove the new one.
    if (_controller != Handle(controller))
        return;
    _controller->DeliveryUpdate().Unsubscribe(this, &DeliveryMinigameService::OnDelivery);
    _controller = nullptr;
}

void DeliveryMinigameService::FinishAnimationEnded() {
    if (_controller)
        _controller->LeaveMinigame(true);
}

void DeliveryMinigameService::LeaveMinigame() {
    if (!IsRunning() || _controller->IsFulfilled())
        return;
    // Captures the quest giver and the round number by value, so the test still refers to this
    // round if round 3 has meanwhile been followed by round 4 or the room has changed.
    const auto isSameRound = [quest = _controller, round = _controller->RoundsSoFar()] {
        return quest && quest->RoundsSoFar() == round &&
               quest->CurrentState() == DeliveryActivity::State::Running && !quest->IsFulfilled();
    };
    // The button can be pressed until the toast has disappeared, but must not end the next round.
    const auto leave = [quest = _controller, isSameRound] {
        if (isSameRound())
            quest->LeaveMinigame(false);
    };
    Utils::ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
        Make<ToastSystem::InteractableToastIntent>(_leaveDeliveryToastConfig,
            Localization::LocalizationKey("LeaveDelivery", "LeaveDelivery"), leave, isSameRound));
}

}

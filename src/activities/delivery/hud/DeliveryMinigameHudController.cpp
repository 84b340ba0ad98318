/*
 * Activates the finish animation when the service reports the end of a round, and tells the
 * service once that animation has completed. Both subscriptions are made on creation, and a round
 * fulfilled before that is caught on enabling.
 */
#include "activities/delivery/hud/DeliveryMinigameHudController.h"

#include "activities/delivery/DeliveryMinigameService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using Utils::ServiceLocator;

void DeliveryMinigameHudController::OnCreated() {
    ServiceLocator::Get<DeliveryMinigameService>()->EndMinigame().Subscribe(
        this, &DeliveryMinigameHudController::Celebrate);
    _finishAnimation->Completed().Subscribe(this, &DeliveryMinigameHudController::OnCelebrated);
}

void DeliveryMinigameHudController::OnEnabled() {
    _finishCanvasGroup->SetAlpha(1);
    // The last delivery may have been made while there was no HUD.
    const auto service = ServiceLocator::Get<DeliveryMinigameService>();
    // IsRunning is tested first, so the controller is only asked about a round in progress.
    if (service->IsRunning() && service->Controller()->IsFulfilled())
        Celebrate();
}

// Deactivating the node lets the next Celebrate activate it again, which is what starts the
// animation.
void DeliveryMinigameHudController::OnCelebrated() {
    _finishAnimation->Node().SetActive(false);
    ServiceLocator::Get<DeliveryMinigameService>()->FinishAnimationEnded();
}

void DeliveryMinigameHudController::OnDestroyed() {
    // The animation cannot end, so the round is completed here.
    if (const auto service = ServiceLocator::TryGet<DeliveryMinigameService>())
        service->FinishAnimationEnded();
}

}

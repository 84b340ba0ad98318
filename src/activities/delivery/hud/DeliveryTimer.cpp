/*
 * Feeds the countdown from the timer events of a timed round while it is enabled.
 */
#include "activities/delivery/hud/DeliveryTimer.h"

#include "activities/delivery/DeliveryMinigameService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

void DeliveryTimer::OnEnabled() {
    const auto service = Utils::ServiceLocator::Get<DeliveryMinigameService>();
    if (!service->IsRunning() || service->Controller()->CurrentActivity()->Type != DeliveryType::Timed) {
        Node().SetActive(false);
        return;
    }
    _activity = service->Controller();
    _activity->TimerUpdate().Subscribe(this, &DeliveryTimer::SetTime);
    // SetTime activates this state but never deactivates it, so it is reset before the first time
    // is shown. With 15 seconds or less left, it comes back at once.
    _timeEndingState->SetActive(false);
    SetTime(_activity->RemainingTime());
}

void DeliveryTimer::OnDisabled() {
    if (_activity)
        _activity->TimerUpdate().Unsubscribe(this, &DeliveryTimer::SetTime);
}

}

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
    _activity->TimerUpdate().Subscribe(this, &DeliveryTimer::Show);
    _timeEndingState->SetActive(false);
    Show(_activity->RemainingTime());
}

void DeliveryTimer::OnDisabled() {
    if (_activity)
        _activity->TimerUpdate().Unsubscribe(this, &DeliveryTimer::Show);
}

void DeliveryTimer::Show(int seconds) {
    // The last delivery may have been made some time ago.
    const int shown = std::max(seconds, 0);
    _text->SetText(fmt::format("{:02}:{:02}", shown / 60, shown % 60));
    if (shown <= LittleTime)
        _timeEndingState->SetActive(true);
}

}

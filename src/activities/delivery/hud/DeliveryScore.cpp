/*
 * Keeps the score text in step with the round's delivery events while the component is enabled.
 */
#include "activities/delivery/hud/DeliveryScore.h"

#include "activities/delivery/DeliveryMinigameService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

void DeliveryScore::OnEnabled() {
    // The handle is kept so that OnDisabled unsubscribes from this same round, whatever the
    // service returns by then.
    _activity = Utils::ServiceLocator::Get<DeliveryMinigameService>()->Controller();
    if (_activity)
        _activity->DeliveryUpdate().Subscribe(this, &DeliveryScore::OnDelivery);
    Show(_activity ? static_cast<int>(_activity->Deliveries().size()) : 0);
}

void DeliveryScore::OnDisabled() {
    if (_activity)
        _activity->DeliveryUpdate().Unsubscribe(this, &DeliveryScore::OnDelivery);
}

void DeliveryScore::Show(int score) const {
    _text->SetText(Engine::ToText(score));
    // A count of 0, with or without a round, is shown without the animation.
    if (score != 0)
        _counterUpAnimation->SetActive(true);
}

}

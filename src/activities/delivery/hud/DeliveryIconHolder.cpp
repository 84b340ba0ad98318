/*
 * Shows one building's icon out of a set and marks it as delivered. The done image is reset on
 * enabling and the animation on disabling, so a holder that is used again starts unmarked.
 */
#include "activities/delivery/hud/DeliveryIconHolder.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

void DeliveryIconHolder::TurnIconFromTypeOn(BuildingType type) {
    _currentIcon = type;
    for (const Engine::Handle<DeliveryIcon>& icon : _icons)
        icon->Node().SetActive(icon->Type == type);
}

void DeliveryIconHolder::TurnOffAllIcons() {
    for (const Engine::Handle<DeliveryIcon>& icon : _icons)
        icon->Node().SetActive(false);
}

void DeliveryIconHolder::DeliveryDone() {
    if (_doneAnimation)
        _doneAnimation->SetActive(true);
}

void DeliveryIconHolder::OnEnabled() {
    if (_doneImage)
        _doneImage->SetActive(false);
}

void DeliveryIconHolder::OnDisabled() {
    if (_doneAnimation)
        _doneAnimation->SetActive(false);
}

}

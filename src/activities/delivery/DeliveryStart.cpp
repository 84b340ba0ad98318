/*
 * Shows the button only while a collider tagged "Player" is in the zone, and passes its clicks on
 * to DeliveryActivity as PlayerClickedButton.
 */
#include "activities/delivery/DeliveryStart.h"

#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

void DeliveryStart::OnCreated() {
    _button->ButtonClicked().Subscribe(this, [this] { _playerClickedButton.Raise(); });
    _button->Node().SetActive(false);
}

void DeliveryStart::Show(const Engine::Collider& collider, bool isShown) const {
    if (collider.Node().Tag() == "Player")
        _button->Node().SetActive(isShown);
}

}

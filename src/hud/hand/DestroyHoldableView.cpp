/*
 * Lets an observer's events show and hide the button's node, and lets a key press either leave a
 * running delivery round or destroy the held thing.
 */
#include "hud/hand/DestroyHoldableView.h"

#include "activities/delivery/DeliveryMinigameService.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

using Utils::ServiceLocator;

void DestroyHoldableView::OnCreated() {
    ServiceLocator::Get<InputSystem::InputManager>()
        ->BaseInputActions()
        .AvatarControls()
        .DestroyHoldable()
        .Performed()
        .Subscribe(this, &DestroyHoldableView::OnKey);
    Node().SetActive(false);
    // Subscribed before Begin, so that no event raised by Begin is missed.
    _observer->HeldChanged().Subscribe(this, &DestroyHoldableView::OnHeldChanged);
    _observer->Begin();
}

void DestroyHoldableView::OnKey(const Engine::InputActionContext&) {
    // The key's subscription outlasts the hiding of the node, so the key has to be tested here.
    if (!Node().IsActive())
        return;
    const auto deliveries = ServiceLocator::Get<Delivery::DeliveryMinigameService>();
    if (deliveries->IsRunning())
        deliveries->LeaveMinigame();
    else
        ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->DestroyHoldable(false);
}

}

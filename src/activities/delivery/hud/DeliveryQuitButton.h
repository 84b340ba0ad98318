/*
 * Forwards a click to the minigame service, which is looked up at the moment of the click and not
 * when the component is created.
 */
#pragma once

#include "activities/delivery/DeliveryMinigameService.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Lets the player give up his round.
class DeliveryQuitButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _button;

    void OnCreated() override {
        _button->OnClick().Subscribe(
            this, [] { Utils::ServiceLocator::Get<DeliveryMinigameService>()->LeaveMinigame(); });
    }
};

}

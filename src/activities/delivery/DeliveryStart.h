#pragma once

#include "activities/delivery/StartQuestButton.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// The zone around a quest giver in which the player can ask for a round.
class DeliveryStart final : public Engine::Component {
public:
    Engine::Handle<StartQuestButton> _button;

    Engine::EventPort<void()>& PlayerClickedButton() { return _playerClickedButton; }

    void OnCreated() override;

    void OnTriggerEntered(Engine::Collider& collider) override { Show(collider, true); }

    void OnTriggerLeft(Engine::Collider& collider) override { Show(collider, false); }

private:
    void Show(const Engine::Collider& collider, bool isShown) const;

    Engine::Event<void()> _playerClickedButton;
};

}

#pragma once

#include "player/hand/LocalPlayerObserver.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

// The button that removes the thing in the local player's hand; during a delivery round it asks whether to
// leave the round. The button and its key only work while the player holds something. The on-screen button
// presses that key.
class DestroyHoldableView final : public Engine::Component {
public:
    void OnCreated() override;

private:
    void OnHeldChanged(const Player::LocalPlayerObserver::ActorRef& thing) {
        Node().SetActive(static_cast<bool>(thing));
    }

    void OnKey(const Engine::InputActionContext&);

    const Engine::Ref<Player::LocalPlayerObserver> _observer = Engine::Make<Player::LocalPlayerObserver>();
};

}

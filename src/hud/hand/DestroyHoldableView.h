#pragma once

#include "player/hand/LocalPlayerObserver.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

// The button that takes away what the local player holds; on a round of deliveries it asks whether to give
// up. It is there only while he holds something, and so is the key for it, which the on-screen button beside
// it presses.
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

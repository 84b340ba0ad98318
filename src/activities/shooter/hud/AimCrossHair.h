#pragma once

#include "player/hand/LocalPlayerObserver.h"
#include "player/shooter/AWeapon.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Tells whether the player's weapon points at somebody.
class AimCrossHair final : public Engine::Component {
public:
    // Shown while it does.
    Engine::Handle<Engine::SceneNode> _lockAnimation;

    void SetAimInRange(bool inRange) const { _lockAnimation->SetActive(inRange); }

    void OnCreated() override;
    void OnFrame() override;

private:
    void OnHeldChanged(const Player::LocalPlayerObserver::ActorRef&) { FindWeapon().Forget(); }

    Engine::Task<> FindWeapon();

    const Engine::Ref<Player::LocalPlayerObserver> _observer = Engine::Make<Player::LocalPlayerObserver>();
    // None until it can be seen.
    Engine::Handle<Weapon::AWeapon> _weapon;
    // How often something was looked for, so that a slow one does not come back.
    int _searches = 0;
};

}
